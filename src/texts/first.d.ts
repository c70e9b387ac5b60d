/**
 * Types JSON imports ending in `?first` as catalogs that may lack texts.
 */
declare module '*.json?first' {
  const texts: Partial<import('./t').Catalog>
  export default texts
}

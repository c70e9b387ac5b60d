/**
 * Types the imports of single catalog parts, which may lack keys, as partial catalogs.
 */
declare module '*.json?login' {
  const texts: Partial<import('./t').Catalog>
  export default texts
}
declare module '*.json?home' {
  const texts: Partial<import('./t').Catalog>
  export default texts
}
declare module '*.json?pages' {
  const texts: Partial<import('./t').Catalog>
  export default texts
}

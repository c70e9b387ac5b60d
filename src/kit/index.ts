export * from './components'
export * from './data'
export * from './media'

export * from './components'
export * from './data'

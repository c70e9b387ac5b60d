export * from './machine'
export * from './owners'
export * from './report'

export * from './task'
export * from './viewer'
export * from './side'
export * from './texts'

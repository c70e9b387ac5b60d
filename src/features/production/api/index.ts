export * from './shifts'
export * from './months'
export * from './parks'
export * from './problemSheets'

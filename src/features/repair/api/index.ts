export * from './tasks'
export * from './openTasks'
export * from './figures'
export * from './processes'
/** The actions of repairers, foremen and reporters */
export * from './actions'

export * from './tasks'
export * from './figures'
export * from './processes'
/** What repairers, foremen and reporters do. */
export * from './actions'

export { getAllParks } from './api'
export type { Stay } from './model'
export { useLife, useLifeStore } from './store'
export { usePlaces, type Places } from './usePlaces'

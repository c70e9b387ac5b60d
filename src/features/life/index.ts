export type { Stay } from './model'
export { useLifeStore } from './store'
export { usePlaces, type Places } from './usePlaces'

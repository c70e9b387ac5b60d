export { useNewestShift } from './parts/useNewestShift'

/** The bags of dust of a shift and its month, for the cards of those who pack them. */
export { getDustPacking } from './api'
export { useDustPacking } from './parts/useDustPacking'

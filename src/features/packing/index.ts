/** Used by other features that show packing figures. */
export { default as MonthPacking } from './parts/MonthPacking.vue'
export { useDustPacking } from './parts/useDustPacking'

/** Packing figures for cards and pages on output. */
export { default as MonthPacking } from './parts/MonthPacking.vue'
export { useDustPacking } from './parts/useDustPacking'

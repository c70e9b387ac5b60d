/** Used by the cards at the top of home pages. */
export { getMonthPay, getShiftPay, type ShiftPay } from './api'
export { unitOf } from './parts/inYuan'
export { payTiles } from './parts/payTiles'

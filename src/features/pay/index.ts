/** Used by the cards at the top of home pages. */
export { getMonthPay, getShiftPay, type ShiftPay } from './api'
export { payTiles } from './parts/payTiles'

/** Pay for the top cards of home pages. */
export { getMonthPay, getShiftPay, type ShiftPay } from './api'
export { payTiles } from './parts/payTiles'

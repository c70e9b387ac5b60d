/** What somebody has earned, for the cards that begin his home. */
export { getMonthPay, getShiftPay, type ShiftPay } from './api'
export { payTiles } from './parts/payTiles'

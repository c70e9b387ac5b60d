/** Pixels of a length in `rpx`, for sizes that are computed. */
export const rpx = (length: number) => length * Math.min(innerWidth, widestApp) / 750

/** As `--app-width` in src/theme/tokens.css. */
const widestApp = 480

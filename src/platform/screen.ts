/** Pixels of a length in `rpx`, for sizes that are computed. */
export const rpx = (length: number) => length * Math.min(innerWidth, widestApp) / 750

/** As `--app-width` in src/theme/tokens.css. */
const widestApp = 480

/** Runs once what has changed can be seen: the first page of a start has to stand soon. */
export const afterPaint = (run: () => void) => requestAnimationFrame(() => setTimeout(run))

/** Pixels of a length in `rpx`, for sizes that are computed. */
export const rpx = (length: number) => length * Math.min(innerWidth, widestApp) / 750

/** A length given in `rpx` as styles in the page take it. */
export const cssLength = (length: string) => length.replace(/([\d.]+)rpx\b/g, 'calc($1 * var(--rpx))')

/** As `--app-width` in src/theme/tokens.css. */
const widestApp = 480

/** Runs once what has changed can be seen: the first page of a start has to stand soon. */
export const afterPaint = (run: () => void) => requestAnimationFrame(() => setTimeout(run))

/** Converts a length from rpx (1/750 of the app's width) to pixels, for computed sizes. */
export const rpx = (length: number) => length * Math.min(innerWidth, widestApp) / 750

/** Converts a length in rpx for a style attribute. */
export const cssLength = (length: string) => length.replace(/([\d.]+)rpx\b/g, 'calc($1 * var(--rpx))')

/** The widest app in pixels, as `--app-width` in src/theme/tokens.css limits it. */
const widestApp = 480

/** Calls `run` after the next frame is drawn, so that work that can wait doesn't delay the frame. */
export const afterPaint = (run: () => void) => requestAnimationFrame(() => setTimeout(run))

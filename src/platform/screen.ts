/** Converts a length from rpx (1/750 of the app's width) to pixels, for computed sizes. */
export const rpx = (length: number) => length * Math.min(innerWidth, widestApp) / 750

/** Converts a length in rpx for a style attribute. */
export const cssLength = (length: string) => length.replace(/([\d.]+)rpx\b/g, 'calc($1 * var(--rpx))')

/** The widest app in pixels, as `--app-width` in src/theme/tokens.css limits it. */
const widestApp = 480

let letterScale: number | undefined

/**
 * Returns the factor by which the phone enlarges letters. Web views enlarge every font size, but no length, not even
 * one in ems.
 */
export function getLetterScale(): number {
  if (letterScale) return letterScale
  const probe = document.body.appendChild(document.createElement('i'))
  probe.style.fontSize = '100px'
  letterScale = parseFloat(getComputedStyle(probe).fontSize) / 100
  probe.remove()
  return letterScale
}

/** Calls `run` after the next frame is drawn, so that work that can wait doesn't delay the frame. */
export const afterPaint = (run: () => void) => requestAnimationFrame(() => setTimeout(run))

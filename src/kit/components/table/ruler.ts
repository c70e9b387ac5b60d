/** Measured widths in ems, by weight and text. */
const widths = new Map<string, number>()
const mostKnown = 20_000

let paper: CanvasRenderingContext2D | undefined
let fonts: { plain: string, strong: string }
/** The font size of the app's texts in pixels. Some browsers round the width of each letter at this size to whole pixels. */
let size: number

/** Returns the width of a text in the app's font, in ems. */
export function measureText(text: string, isStrong = false): number {
  const digitsAlike = text.replace(/\d/g, '0') // The app's font style gives all digits the same width.
  const key = isStrong ? `strong ${digitsAlike}` : digitsAlike
  const width = widths.get(key)
  if (width !== undefined) return width

  if (widths.size >= mostKnown) widths.clear()
  paper ??= openPaper()
  paper.font = isStrong ? fonts.strong : fonts.plain
  const measured = paper.measureText(digitsAlike).width / size
  widths.set(key, measured)
  return measured
}

function openPaper() {
  const style = getComputedStyle(document.documentElement)
  size = parseFloat(getComputedStyle(document.body).fontSize)
  const font = `${size}px ${style.getPropertyValue('--font')}`
  fonts = { plain: font, strong: `${style.getPropertyValue('--weight-strong')} ${font}` }
  return document.createElement('canvas').getContext('2d')!
}

import { badgesOf, cellText, type Column } from './column'

/** Widths are counted in ems and only roughly: enough to share a screen's width among columns. */
const chinese = /[\u2e80-\ufaff\uff00-\uffef]/
const uyghur = /[\u0600-\u06ff]/
const narrow = /[\s/.,:|-]/

function widthOf(text: string) {
  let width = 0
  for (const letter of text) width += chinese.test(letter) ? 1 : uyghur.test(letter) ? 0.66 : narrow.test(letter) ? 0.35 : 0.6
  return width
}

/** What a text needs at least: figures and words stay in one piece, and of Chinese four characters. */
function least(text: string) {
  const width = widthOf(text)
  if (chinese.test(text)) return Math.min(width, 4)
  return width <= 5 ? width : Math.max(...text.split(' ').map(widthOf))
}

/** A Chinese head of more than three characters stands in two lines. */
const leastOfHead = (text: string) => chinese.test(text) && text.length > 3 ? Math.ceil(text.length / 2) : least(text)

/** What it would like: sentences in few lines; figures want no more than they need. */
const best = (text: string) => chinese.test(text) || uyghur.test(text) ? widthOf(text) : least(text)

const sampled = 40
const padding = 0.7
const sentence = { from: 8, least: 6.5, best: 10 }

/**
 * The grid's tracks: no column gets less than its longest word, and what is left goes by the length of the texts.
 * Columns of whole sentences are told apart: they are set from the start, the others in the middle.
 */
export function layOut<Row>(columns: readonly Column<Row>[], rows: readonly Row[]) {
  const step = Math.ceil(rows.length / sampled)
  const sample = rows.filter((_, place) => place % step === 0)
  const needs = columns.map(column => {
    const texts = sample.map(row => cellText(column, row))
    const badges = sample.flatMap(row => badgesOf(column, row).map(({ text }) => widthOf(text) + 0.6))
    const word = Math.max(...[column.title, column.unit ?? ''].map(leastOfHead), ...texts.map(least), ...badges)
    const whole = Math.max(word, ...texts.map(best))
    const isProse = whole >= sentence.from
    return {
      key: column.key,
      isProse,
      min: padding + (column.width ?? (isProse ? Math.max(word, sentence.least) : word)),
      wish: padding + Math.min(whole, sentence.best),
    }
  })
  return {
    tracks: needs.map(({ min, wish }) => `minmax(${min.toFixed(2)}em, ${wish.toFixed(2)}fr)`).join(' '),
    width: `${needs.reduce((sum, { min }) => sum + min, 0).toFixed(2)}em`,
    prose: new Set(needs.filter(({ isProse }) => isProse).map(({ key }) => key)),
  }
}

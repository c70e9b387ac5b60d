import { badgesOf, cellText, type Column } from './column'

/** Widths are counted in ems and only roughly: enough to share a screen's width among columns. */
const isChinese = /[\u2e80-\ufaff\uff00-\uffef]/
const isUyghur = /[\u0600-\u06ff]/
const widthOf = (text: string) => [...text].reduce((sum, letter) => sum + (isChinese.test(letter) ? 1 : isUyghur.test(letter) ? 0.66 : 0.56), 0)

/** What a text needs at least: figures stay in one piece, words too, and of Chinese four characters. */
function least(text: string) {
  const width = widthOf(text)
  if (isChinese.test(text)) return Math.min(width, 4)
  return width <= 5 ? width : Math.max(...text.split(' ').map(widthOf))
}

/** A Chinese head of four characters stands in two lines. */
const leastOfHead = (text: string) => isChinese.test(text) && text.length > 3 ? Math.ceil(text.length / 2) : least(text)

const sampled = 40
const roomy = 10
const padding = 0.8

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
    const min = column.width ?? Math.max(...[column.title, column.unit ?? ''].map(leastOfHead), ...texts.map(least), ...badges)
    const longest = Math.max(...texts.filter(text => isChinese.test(text)).map(widthOf), min)
    return { key: column.key, min: min + padding, wish: Math.min(roomy, longest) + padding, isProse: longest >= 8 }
  })
  return {
    tracks: needs.map(({ min, wish }) => `minmax(${min.toFixed(2)}em, ${wish.toFixed(2)}fr)`).join(' '),
    prose: new Set(needs.filter(({ isProse }) => isProse).map(({ key }) => key)),
    width: `${needs.reduce((sum, { min }) => sum + min, 0).toFixed(2)}em`,
  }
}

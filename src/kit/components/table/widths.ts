import { cellText, type Column } from './column'

/** Widths of texts in em: close enough to share a screen's width among columns. */
const wide = /[\u2e80-\uffef]/

function textWidth(text: string) {
  let width = 0
  for (const character of text) width += wide.test(character) ? 1 : 0.56
  return width
}

/** A text breaks at blanks, and between Chinese characters: of those, four stay together. */
const least = (text: string) =>
  Math.max(...text.split(/[\s/]+/).map(word => Math.min(textWidth(word), wide.test(word) ? 4 : 12)))

const sampled = 40
const padding = 1

/** The grid's tracks: no column gets less than its longest word, and what is left goes by the length of the texts. */
export function columnTracks<Row>(columns: readonly Column<Row>[], rows: readonly Row[]) {
  const step = Math.max(1, Math.floor(rows.length / sampled))
  const sample = rows.filter((_, index) => index % step === 0)
  const needs = columns.map(column => {
    const heads = [column.title, column.unit ?? '']
    const texts = sample.map(row => cellText(column, row))
    const min = column.width ?? Math.max(...heads.map(head => Math.min(least(head), textWidth(head) / 2 + 0.5)), ...texts.map(least))
    const wish = column.width ?? Math.min(9, Math.max(min, ...texts.map(textWidth)))
    return { min: min + padding, wish: wish + padding }
  })
  return {
    tracks: needs.map(({ min, wish }) => `minmax(${min.toFixed(2)}em, ${wish.toFixed(2)}fr)`).join(' '),
    width: `${needs.reduce((sum, { min }) => sum + min, 0).toFixed(2)}em`,
  }
}

import { badgesOf, cellText, type Column } from './column'

/** Widths are counted in ems and only roughly: enough to share a screen's width among columns. */
const chinese = /[\u2e80-\ufaff\uff00-\uffef]/
const uyghur = /[\u0600-\u06ff]/
const wideUyghur = /[\u0633\u0634]/
const narrow = /[\s/.,:|-]/

function widthOf(text: string) {
  let width = 0
  for (const letter of text) width += chinese.test(letter) ? 1 : wideUyghur.test(letter) ? 1.15 : uyghur.test(letter) ? 0.56 : narrow.test(letter) ? 0.35 : 0.6
  return width
}

/** Lets a line break between the parts of a length of time: "2小时" "24分". Elsewhere than in sentences words stay whole. */
export const breakable = (text: string) => text.replace(/([\u2e80-\ufaff])(?=\d)/g, '$1\u200b')

const longestWord = (text: string) => Math.max(...breakable(text).split(/[\s\u200b]|-(?!\d)/).map(widthOf))

/** What a text needs at least; a long Chinese word may be broken at last. */
function least(text: string) {
  if (chinese.test(text)) return Math.min(longestWord(text), 4)
  const width = widthOf(text)
  return width <= 5 ? width : longestWord(text)
}

/** A Chinese head of more than three characters stands in two lines. */
const leastOfHead = (text: string) => chinese.test(text) && text.length > 3 ? Math.ceil(text.length / 2) : least(text)

/** What it would like: sentences in few lines; figures want no more than they need. */
const best = (text: string) => chinese.test(text) || uyghur.test(text) ? widthOf(text) : least(text)

/** Words between whatever figures there are. */
const isSentence = (text: string) => text.split(/\d+/).some(words => widthOf(words) >= 6)

const sampled = 40
const padding = 0.7
const badgePadding = 0.8
const sentence = { least: 6.5, best: 10 }

/**
 * The grid's tracks: no column gets less than its longest word, and what is left goes by the length of the texts.
 * Columns of whole sentences are told apart: they are set from the start, the others in the middle.
 */
export function layOut<Row>(columns: readonly Column<Row>[], rows: readonly Row[]) {
  const step = Math.ceil(rows.length / sampled)
  const sample = rows.filter((_, place) => place % step === 0)
  const needs = columns.map(column => {
    const texts = sample.map(row => cellText(column, row))
    const badges = sample.flatMap(row => badgesOf(column, row).map(({ text }) => text))
    const isProse = column.prose ?? texts.some(isSentence)
    const word = Math.max(
      ...[column.title, column.unit ?? ''].map(leastOfHead), ...texts.map(least), ...badges.map(text => longestWord(text) + badgePadding),
    )
    const whole = Math.max(word, ...texts.map(best), ...badges.map(text => widthOf(text) + badgePadding))
    return {
      key: column.key,
      isProse,
      min: padding + (column.width ?? (isProse ? Math.max(word, Math.min(whole, sentence.least)) : word)),
      wish: padding + Math.min(whole, sentence.best),
    }
  })
  return {
    tracks: needs.map(({ min, wish }) => `minmax(${min.toFixed(2)}em, ${wish.toFixed(2)}fr)`).join(' '),
    width: `${needs.reduce((sum, { min }) => sum + min, 0).toFixed(2)}em`,
    prose: new Set(needs.filter(({ isProse }) => isProse).map(({ key }) => key)),
  }
}

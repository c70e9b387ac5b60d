import { apart } from '../words'
import { badgesOf, cellText, type Badge, type ColumnOptions } from './column'

const chinese = /[\u2e80-\ufaff\uff00-\uffef]/
const uyghur = /[\u0600-\u06ff]/

/** In ems and only roughly, but rather too much than too little: enough to share a screen's width among columns. */
const letterWidths: readonly [RegExp, number][] = [
  [/[\u200b-\u200f\u2060-\u2069]/, 0], // they only say how the others stand
  [chinese, 1],
  [/[\u0633\u0634]/, 1.07], // س ش
  [/[\u062c\u062e\u0686\u06be]/, 0.75], // ج خ چ ھ
  [/[\u063a\u0641\u0642\u0643\u0645\u06ad\u06af]/, 0.6], // غ ف ق ك م ڭ گ
  [/[\u0628\u062a\u0631\u0632\u0644\u0646\u0649\u067e\u06d0]/, 0.4], // ب ت ر ز ل ن ى پ ې
  [/\u0627/, 0.27], // ا
  [uyghur, 0.47],
  [/[\s/.,:|()-]/, 0.35],
  [/[mwMW]/, 0.9],
  [/./, 0.6],
]

/** Some letters are drawn out where an Uyghur word ends. */
const longEnds: readonly [RegExp, number][] = [
  [/[\u0644\u0646\u0649\u064a](?![\u0600-\u06ff])/g, 0.45], // ل ن ى ي
  [/[\u0633\u0634\u0642\u0643\u06ad](?![\u0600-\u06ff])/g, 0.3], // س ش ق ك ڭ
  [/[\u0628\u062a\u0641\u067e](?![\u0600-\u06ff])/g, 0.7], // ب ت ف پ
]

function widthOf(text: string) {
  const letters = [...text].reduce((width, letter) => width + letterWidths.find(([some]) => some.test(letter))![1], 0)
  return uyghur.test(text) ? longEnds.reduce((width, [ends, more]) => width + more * (text.match(ends)?.length ?? 0), letters) : letters
}

const wordsOf = (text: string) => apart(text).split(/[^\S\u00a0]|\u200b|-(?![\d\u2060])/)
const longestWord = (text: string) => Math.max(...wordsOf(text).map(widthOf))

/** What a text needs at least; a Chinese word may be broken after so many characters. */
function least(text: string, unbroken = 4) {
  if (chinese.test(text)) return Math.min(longestWord(text), unbroken)
  const width = widthOf(text)
  return width <= 5 ? width : longestWord(text)
}

/** A Chinese head of more than three characters stands in two lines. */
const leastOfHead = (text: string) => chinese.test(text) && text.length > 3 ? Math.ceil(text.length / 2) : least(text)

/** What it would like: sentences in few lines; figures want no more than they need. */
const best = (text: string) => chinese.test(text) || uyghur.test(text) ? widthOf(text) : least(text)

/** Words between whatever figures there are; the parts of a person's name are none. In Uyghur already a process has two long words. */
const isSentence = (text: string) => text.split(/\d+|·/).some(words => widthOf(words) >= (uyghur.test(words) ? 12 : 6))

const sampled = 40
const padding = 0.5
const checkBox = 1.6
/** Heads and remarks are set smaller. */
const small = 0.86
/** A button has edges, and room for a finger. */
const widthOfBadge = ({ look }: Badge, text: string) =>
  look === 'button' ? Math.max(3.15, widthOf(text) + 1.3) : widthOf(text) * (look === 'remark' ? small : 1.03)
const lengthOf = <Row>(column: ColumnOptions<Row>, row: Row, place: number) =>
  badgesOf(column, row).reduce((length, badge) => length + widthOfBadge(badge, badge.text), widthOf(cellText(column, row, place)))
const sentence = { squeezed: 4.1, least: 6.5, best: 10 }

/** What a column needs. */
type Need = Omit<ReturnType<typeof measure>[number], 'joins' | 'line' | 'isInWords' | 'low' | 'box' | 'besideBox'> & {
  joins?: boolean
  /** Takes a line for itself below another one. */
  line?: number
  isInWords?: boolean
  /** Else a cell is a tower of single words. */
  low?: number
  box?: number
  /** What it takes below a check box. */
  besideBox?: number
}

/** Columns of whole sentences are told apart: they are set from the start, the others in the middle. */
export function measure<Row>(columns: readonly ColumnOptions<Row>[], rows: readonly Row[]) {
  const step = Math.ceil(rows.length / sampled) | 1 // odd: what comes with every fourth or eighth row would be missed
  const sample = rows.filter((_, place) => place % step === 0)
  return columns.map(column => {
    const texts = sample.map(row => cellText(column, row, rows.length))
    const badges = sample.flatMap(row => badgesOf(column, row))
    const isProse = column.prose ?? texts.some(isSentence)
    const box = column.check ? checkBox : 0
    const heads = [leastOfHead(column.title), least(column.unit ?? '')].map(width => small * width)
    const fixed = Math.max(...heads, ...badges.map(badge => box + Math.max(...wordsOf(badge.text).map(word => widthOfBadge(badge, word)))))
    const word = (unbroken?: number) => Math.max(fixed, ...texts.map(text => box + least(text, unbroken)))
    const whole = Math.max(word(), ...texts.map(best), ...badges.map(badge => widthOfBadge(badge, badge.text)))
    const room = (words: number, sentences: number) =>
      padding + (column.width ?? (isProse ? Math.max(words, Math.min(whole, sentences)) : words))
    const squeezed = room(word(3), sentence.squeezed)
    const longest = isProse || column.width ? 0 : Math.max(0, ...sample.map(row => lengthOf(column, row, rows.length)))
    return {
      isProse,
      stays: !!column.stays,
      joins: !!column.joins,
      box,
      besideBox: padding + checkBox + Math.max(0, ...texts.map(text => least(text, 3))),
      isInWords: texts.some(text => chinese.test(text) || uyghur.test(text)),
      line: padding + Math.min(sentence.least, Math.max(0, ...texts.map(widthOf))),
      squeezed,
      low: longest > 4 * (squeezed - padding) ? padding + longest / 3 : squeezed,
      least: room(word(), sentence.least),
      wish: padding + Math.min(whole, sentence.best),
    }
  })
}

/** Less of a column than this looks like dirt at the edge, not like something to scroll to. It gives its room to the others. */
const glimpse = 3.5

const sum = (widths: readonly number[]) => widths.reduce((total, width) => total + width, 0)

const fits = (needs: readonly Need[], room: number) => sum(needs.map(({ squeezed }) => squeezed)) <= room

/**
 * Where not all columns fit side by side, some stand below the one before: the needs of each track, and the track of each column.
 * They do so also where a cell would else be a tower of single words.
 * If there is no room for all their lines, words break sooner than a day and its time.
 */
export function share(needs: readonly Need[], room: number): { needs: readonly Need[], tracks: readonly number[] } {
  const low = shareAs(needs.map(need => ({ ...need, squeezed: need.low ?? need.squeezed })), room)
  if (fits(low.needs, room)) return low
  const breaking = (breaks: (need: Need) => boolean | undefined) =>
    shareAs(
      needs.map(need => (breaks(need) ? { ...need, line: 0 } : need)),
      room,
    )
  const isRoomy = (shared: ReturnType<typeof shareAs>) => fits(shared.needs, room)
  return [breaking(() => false), breaking(({ isInWords }) => isInWords)].find(isRoomy) ?? breaking(() => true)
}

function shareAs(needs: readonly Need[], room: number) {
  const below = new Set<number>()
  const shared = () => needs.reduce<Need[]>((tracks, need, place) => {
    const above = below.has(place) ? tracks.pop() : undefined
    return [...tracks, above ? joined(above, need) : need]
  }, [])
  for (const [place, { joins }] of needs.entries())
    if (joins && place > 0 && !fits(shared(), room)) below.add(place)

  let track = -1
  return { needs: shared(), tracks: needs.map((_, place) => below.has(place) ? track : ++track) }
}

/** Where a cell stands that shares its column, or beside such ones. */
export interface Spot {
  gridArea: string
  side?: 'above' | 'below'
}

/** One for each cell of a row; none where no column is shared. */
export function spotsOf(tracks: readonly number[]): readonly Spot[] | undefined {
  const lines = tracks.map((track, place) => place - tracks.indexOf(track) + 1)
  const most = Math.max(...lines)
  if (most < 2) return undefined
  return tracks.map((track, place) => {
    const isLast = tracks[place + 1] !== track
    return {
      gridArea: `${lines[place]} / ${track + 1} / span ${isLast ? most - lines[place]! + 1 : 1}`,
      side: isLast ? lines[place]! > 1 ? 'below' : undefined : 'above',
    }
  })
}

function joined(above: Need, below: Need): Need {
  const line = Math.max(above.line ?? 0, below.line ?? 0, above.box && below.besideBox ? below.besideBox : 0)
  return {
    isProse: above.isProse,
    stays: above.stays || below.stays,
    line,
    squeezed: Math.max(line, above.squeezed, below.squeezed),
    least: Math.max(line, above.least, below.least),
    wish: Math.max(line, above.wish, below.wish),
  }
}

/**
 * The grid's tracks in so many ems of room: no column gets less than its longest word, and what is left goes by the length of the texts.
 * Texts are squeezed as far as it takes to show all columns side by side, or at least one more of them; else they get
 * room to scroll through.
 */
export function layOut(needs: readonly Need[], room: number) {
  if (fits(needs, room))
    return {
      tracks: needs.map(({ squeezed, wish }) => `minmax(${squeezed.toFixed(2)}em, ${wish.toFixed(2)}fr)`).join(' '),
      width: '100%',
      isCut: false,
    }

  const roomy = fit(needs.map(({ least }) => least))
  const tight = fit(needs.map(({ squeezed, least }, place) => place < roomy.inView + 1 ? squeezed : least))
  const { widths, ...view } = tight.inView > roomy.inView ? tight : roomy
  let { inView, left } = view
  // A column cut by the edge tells that there is more to the side.
  if (left < glimpse && inView > 1 && !needs.some(({ stays }) => stays)) left += widths[--inView]!
  const isCut = left >= glimpse
  if (isCut) left -= Math.min(left, Math.max(glimpse, 0.65 * widths[inView]!))
  for (let place = 0; place < inView; place++) widths[place]! += left / inView
  return { tracks: widths.map(width => `${width.toFixed(2)}em`).join(' '), width: `${sum(widths).toFixed(2)}em`, isCut }

  /** How many columns are whole in view, and what they leave of the room. */
  function fit(widths: number[]) {
    let left = room - sum(needs.filter(({ stays }) => stays).map(({ least }) => least))
    let inView = 0
    while (!needs[inView]!.stays && widths[inView]! <= left) left -= widths[inView++]!
    return { widths, inView, left }
  }
}

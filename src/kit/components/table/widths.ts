import { apart } from '../words'
import { badgesOf, cellText, type Badge, type ColumnOptions } from './column'

const chinese = /[\u2e80-\ufaff\uff00-\uffef]/
const uyghur = /[\u0600-\u06ff]/

/** Returns the width of a text in ems. */
export type Ruler = (text: string, isStrong?: boolean) => number

const wordsOf = (text: string) => apart(text).split(/[^\S\u00a0]|\u200b|-(?![\d\u2060])/)

const sampled = 40
const padding = 0.5
const checkBox = 1.6
/** Heads and remarks are set smaller. */
const small = 0.86
/** Longer words, such as the number of a batch, may be broken. */
const longestUnbroken = 10
const sentence = { squeezed: 4.1, least: 6.5, best: 10 }

/** The room that texts take, by the font that `widthOf` measures. */
function measureTexts(widthOf: Ruler) {
  const longestWord = (text: string, isStrong?: boolean) => Math.max(...wordsOf(text).map(word => widthOf(word, isStrong)))

  /** The least that a text needs. A Chinese word may be broken after `unbroken` characters. */
  function least(text: string, unbroken = 4, isStrong?: boolean) {
    if (chinese.test(text)) return Math.min(longestWord(text, isStrong), unbroken)
    const width = widthOf(text, isStrong)
    return width <= 5 ? width : Math.min(longestWord(text, isStrong), longestUnbroken)
  }

  /** A button has edges, and room for a finger. */
  const ofBadge = ({ look }: Badge, text: string) =>
    look === 'button' ? Math.max(3.15, widthOf(text, true) + 1.3) : widthOf(text) * (look === 'remark' ? small : 1.03)

  return {
    least,
    ofBadge,
    /** A Chinese head of more than three characters stands in two lines. */
    leastOfHead: (text: string) => chinese.test(text) && text.length > 3 ? Math.ceil(text.length / 2) : least(text, 4, true),
    /** Sentences want few lines, figures no more than they need. */
    best: (text: string) => chinese.test(text) || uyghur.test(text) ? widthOf(text) : least(text),
    /** Whether a text has words between its figures. The parts of a person's name are none, and an Uyghur process has two long words. */
    isSentence: (text: string) => text.split(/\d+|·/).some(words => widthOf(words) >= (uyghur.test(words) ? 12 : 6)),
    ofCell: <Row>(column: ColumnOptions<Row>, row: Row, place: number) =>
      badgesOf(column, row).reduce((length, badge) => length + ofBadge(badge, badge.text), widthOf(cellText(column, row, place))),
  }
}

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
export function measure<Row>(columns: readonly ColumnOptions<Row>[], rows: readonly Row[], widthOf: Ruler) {
  const [plain, strong] = [measureTexts(widthOf), measureTexts(text => widthOf(text, true))]
  const step = Math.ceil(rows.length / sampled) | 1 // odd: what comes with every fourth or eighth row would be missed
  const sample = rows.filter((_, place) => place % step === 0)
  return columns.map((column, place) => {
    const { least, leastOfHead, best, isSentence, ofBadge, ofCell } = place === 0 ? strong : plain // as TableRow sets them
    const texts = sample.map(row => cellText(column, row, rows.length))
    const badges = sample.flatMap(row => badgesOf(column, row))
    const isProse = column.prose ?? texts.some(isSentence)
    const box = column.check ? checkBox : 0
    const heads = [leastOfHead(column.title), least(column.unit ?? '', 4, true)].map(width => small * width)
    const fixed = Math.max(...heads, ...badges.map(badge => box + Math.max(...wordsOf(badge.text).map(word => ofBadge(badge, word)))))
    const word = (unbroken?: number) => Math.max(fixed, ...texts.map(text => box + least(text, unbroken)))
    const whole = Math.max(word(), ...texts.map(best), ...badges.map(badge => ofBadge(badge, badge.text)))
    const room = (words: number, sentences: number) =>
      padding + (column.width ?? (isProse ? Math.max(words, Math.min(whole, sentences)) : words))
    const squeezed = room(word(3), sentence.squeezed)
    const longest = isProse || column.width ? 0 : Math.max(0, ...sample.map(row => ofCell(column, row, rows.length)))
    return {
      isProse,
      stays: !!column.stays,
      joins: !!column.joins,
      box,
      besideBox: padding + checkBox + Math.max(0, ...texts.map(text => least(text, 3))),
      isInWords: texts.some(text => chinese.test(text) || uyghur.test(text)),
      line: padding + Math.min(sentence.least, Math.max(0, ...texts.map(text => widthOf(text)))),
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

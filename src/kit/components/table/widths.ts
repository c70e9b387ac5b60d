import { addFigureBreaks, addWordBreaks } from '../words'
import { badgesOf, cellText, isButton, type Badge, type ColumnOptions } from './column'

const chinese = /[\u2e80-\ufaff\uff00-\uffef]/
const uyghur = /[\u0600-\u06ff]/
/** A number with its unit, which is never broken: "21小时". */
const amount = /^\d+[\u4e00-\u9fff]{1,2}$/

/** Returns the width of a text in ems. */
type Ruler = (text: string, isStrong?: boolean) => number

const wordsOf = (text: string) => addFigureBreaks(text).split(/[^\S\u00a0]|\u200b|-(?![\d\u2060])/)

const sampled = 40
/** The padding of a cell and what a column can lose when its width is rounded, in ems. */
const padding = 0.52
const checkBox = 1.6
/** The font size of titles and remarks, relative to that of other texts. */
const small = 0.86
/** Words with more characters than this may be broken, such as batch numbers. */
const longestUnbroken = 10
const sentence = { squeezed: 4.1, least: 6.5, best: 10 }

/** Returns functions that compute the width that texts need, in ems. */
function measureTexts(widthOf: Ruler) {
  const character = widthOf('\u3000')
  const longestWord = (text: string, isStrong?: boolean, most = Infinity) =>
    Math.max(...wordsOf(text).map(word => Math.min(widthOf(word, isStrong), amount.test(word) ? Infinity : most)))

  /** The minimum width of a text. Chinese words may be broken after `unbroken` characters. */
  function least(text: string, unbroken = 4, isStrong?: boolean) {
    if (chinese.test(text)) return longestWord(text, isStrong, unbroken * character)
    const width = widthOf(text, isStrong)
    return width <= 5 ? width : longestWord(text, isStrong, longestUnbroken)
  }

  /** Returns the width of a badge. Buttons and states are bold. A button also has a frame and a minimum width. */
  function ofBadge(badge: Badge, text: string) {
    if (badge.look === 'remark') return small * widthOf(text)
    return isButton(badge) ? Math.max(3.15, widthOf(text, true) + 1.3) : widthOf(text, true)
  }

  return {
    least,
    ofBadge,
    /**
     * Returns the minimum width of a title. Chinese titles of more than three characters take two lines, those of
     * more than eight three, as far as this breaks no word.
     */
    leastOfHead(text: string) {
      if (!chinese.test(text) || text.length <= 3) return least(text, 4, true)
      const longest = Math.max(...addWordBreaks(text).split('\u200b').map(word => word.length))
      return character * Math.max(longest, Math.ceil(text.length / (text.length > 8 ? 3 : 2)))
    },
    /** The width at which the parts of a name such as "古丽·买买提" stay whole, if they have up to four characters. */
    leastOfName: (text: string) =>
      text.includes('·') ? Math.max(...text.split('·').map(part => Math.min(widthOf(part), 4 * character))) : 0,
    /** The width at which a text with words fits in one line. For other texts, the minimum width is enough. */
    best: (text: string) => chinese.test(text) || uyghur.test(text) ? widthOf(text) : least(text),
    /**
     * Whether a text contains longer phrases. Names of people don't count, nor do the two long words of an Uyghur
     * process name.
     */
    isSentence: (text: string) => text.split(/\d+|·/).some(words => widthOf(words) >= (uyghur.test(words) ? 12 : 6)),
    ofCell: <Row>(column: ColumnOptions<Row>, row: Row, place: number) =>
      badgesOf(column, row).reduce((length, badge) => length + ofBadge(badge, badge.text), widthOf(cellText(column, row, place))),
  }
}

/** The widths that a column needs, in ems. */
type Need = Omit<ReturnType<typeof measure>[number], 'joins' | 'line' | 'isInWords' | 'low' | 'box' | 'besideBox'> & {
  joins?: boolean
  /** The width that the column needs in one line, if its cells share a grid track with those of another column. */
  line?: number
  isInWords?: boolean
  /**
   * The minimum width that avoids cells with a single word in each line, broken names, and broken words in a column whose
   * given width is less than its longest word.
   */
  low?: number
  box?: number
  /** The width that the column needs if its cells stand below cells with a check box. */
  besideBox?: number
}

/**
 * Computes the widths that each column needs from a sample of its texts. Columns with sentences are marked, since
 * their texts are aligned at the start instead of centered.
 */
export function measure<Row>(columns: readonly ColumnOptions<Row>[], rows: readonly Row[], widthOf: Ruler) {
  const [plain, strong] = [measureTexts(widthOf), measureTexts(text => widthOf(text, true))]
  const step = Math.ceil(rows.length / sampled) | 1 // An odd step, since rows often repeat a pattern of two, four or eight.
  const sample = rows.filter((_, place) => place % step === 0)
  return columns.map((column, place) => {
    // TableRow shows the first column and coloured texts in bold. A column keeps its width when a text gets its colour.
    const { least, leastOfHead, leastOfName, best, isSentence, ofBadge, ofCell } = place === 0 || column.tone ? strong : plain
    const texts = sample.map(row => cellText(column, row, rows.length))
    const badges = sample.flatMap(row => badgesOf(column, row))
    const isProse = column.prose ?? texts.some(isSentence)
    const box = column.check ? checkBox : 0
    const heads = [leastOfHead(column.title), least(column.unit ?? '', 4, true)].map(width => small * width)
    const fixed = Math.max(...heads, ...badges.map(badge => box + Math.max(...wordsOf(badge.text).map(word => ofBadge(badge, word)))))
    const word = (unbroken?: number) => Math.max(fixed, ...texts.map(text => box + least(text, unbroken)))
    const whole = Math.max(word(), ...texts.map(best), ...badges.map(badge => ofBadge(badge, badge.text)))
    const given = column.width && Math.max(column.width, small * least(column.title, 2, true)) // Keeps Uyghur titles whole.
    const room = (words: number, sentences: number) =>
      padding + (given ?? (isProse ? Math.max(words, Math.min(whole, sentences)) : words))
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
      low: Math.max(
        squeezed,
        padding + Math.max(word(3), ...texts.map(leastOfName)),
        longest > 4 * (squeezed - padding) ? padding + longest / 3 : 0,
      ),
      least: Math.max(room(word(), sentence.least), padding + word(3)),
      wish: padding + Math.min(whole, sentence.best),
    }
  })
}

/** The minimum visible part of a cut column. A smaller part looks like a fault, so its width is given to the other columns. */
const leastVisiblePart = 3.5

const sum = (widths: readonly number[]) => widths.reduce((total, width) => total + width, 0)

const fits = (needs: readonly Need[], room: number) => sum(needs.map(({ squeezed }) => squeezed)) <= room

interface Shared { needs: readonly Need[], tracks: readonly number[] }

/**
 * Puts cells below the ones before them if the columns don't fit side by side, or if a cell would have a single word
 * in each line. Returns the widths that each grid track needs, and the track of each column. If the space is still
 * too small, words are broken before dates and times. Cells that were below others `before` stay there if this fits.
 */
export function share(needs: readonly Need[], room: number, before?: readonly number[]): Shared {
  if (before?.length === needs.length && before.some((track, place) => track !== place)) {
    const kept = joinAll(needs, place => before[place] === before[place - 1])
    if (fits(kept, room)) return { needs: kept, tracks: before }
  }
  const breaking = (breaks: (need: Need) => boolean | undefined) => needs.map(need => breaks(need) ? { ...need, line: 0 } : need)
  const broken = breaking(() => true)
  const unbroken = [needs.map(need => ({ ...need, squeezed: need.low ?? need.squeezed })), needs]
  const waysToBreak = [...unbroken, breaking(({ isInWords }) => isInWords), broken]
  function find(order: readonly number[], ways: readonly (readonly Need[])[]) {
    for (const way of ways) {
      const shared = shareAs(way, order, room)
      if (fits(shared.needs, room)) return shared
    }
    return undefined
  }
  /** Whether several times in the same track would each take two lines. */
  const breaksTimes = ({ needs: widths, tracks }: Shared) => widths.some(({ squeezed }, track) =>
    needs.filter(({ line = 0, isInWords }, place) => tracks[place] === track && !isInWords && line > squeezed).length > 1)

  const joining = needs.flatMap(({ joins }, place) => joins && place > 0 ? place : [])
  const { second, others } = columnsBeforeFixed(needs)
  const stacked = [...joining, ...others]
  const everything = [...stacked, ...second]
  const joined = find(joining, waysToBreak)
  if (joined && !breaksTimes(joined)) return joined
  // With one more column above them, the times take a line each. This is easier to read, and the rows are lower.
  return find(stacked, unbroken)
    ?? joined
    ?? find(stacked, waysToBreak)
    ?? find(everything, waysToBreak) // Machines stand alone as long as possible, since users look for their numbers.
    ?? shareAs(broken, everything, room)
}

/**
 * The columns that go below each other before a column that stays in view, the last first. If the table were wider than
 * the screen, this column would cover them. `second` is the first column after those that name the machine.
 */
function columnsBeforeFixed(needs: readonly Need[]) {
  const second = needs.findIndex(({ joins }, place) => place > 0 && !joins)
  let fixed = needs.findIndex(({ stays }) => stays)
  while (needs[fixed]?.joins) fixed-- // The fixed column stands below the one before it, which then stays in view, too.
  const others = needs.map((_, place) => place).filter(place => second < place && place < fixed).reverse()
  return { second: second < fixed ? [second] : [], others }
}

/** Puts the cells of columns below the ones before them, in the given order, until the table fits. */
function shareAs(needs: readonly Need[], order: readonly number[], room: number) {
  const below = new Set<number>()
  const shared = () => joinAll(needs, place => below.has(place))
  for (const place of order) if (!fits(shared(), room)) below.add(place)

  let track = -1
  return { needs: shared(), tracks: needs.map((_, place) => below.has(place) ? track : ++track) }
}

/** Returns the widths that the grid tracks need if the cells of some columns stand below the ones before them. */
const joinAll = (needs: readonly Need[], isBelow: (place: number) => boolean) => needs.reduce<Need[]>((tracks, need, place) => {
  const above = isBelow(place) ? tracks.pop() : undefined
  return [...tracks, above ? joined(above, need) : need]
}, [])

/** The position of a cell. Cells of several columns may stand below each other in one grid track. */
export interface CellPosition {
  gridArea: string
  side?: 'above' | 'below'
}

/** The positions of a row's cells. Undefined if each column has a grid track of its own. */
export function getCellPositions(tracks: readonly number[]): readonly CellPosition[] | undefined {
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
    box: above.box,
    line,
    squeezed: Math.max(line, above.squeezed, below.squeezed),
    least: Math.max(line, above.least, below.least),
    wish: Math.max(line, above.wish, below.wish),
  }
}

/**
 * Distributes a width in ems among the grid tracks. Each track is at least as wide as its longest word. The rest is
 * shared by the length of the texts. Texts are squeezed only if this brings all columns, or at least one more, into
 * view. Otherwise they get enough space and the table scrolls. The result is in pixels, since an em of CSS doesn't grow
 * with the letters that a phone enlarges.
 */
export function layOut(needs: readonly Need[], room: number, fontSize: number) {
  const px = (ems: number) => `${(ems * fontSize).toFixed(1)}px`
  if (fits(needs, room))
    return {
      tracks: needs.map(({ squeezed, wish }) => `minmax(${px(squeezed)}, ${wish.toFixed(2)}fr)`).join(' '),
      width: '100%',
      isCut: false,
    }

  const roomy = fit(needs.map(({ least }) => least))
  const tight = fit(needs.map(({ squeezed, least }, place) => place < roomy.inView + 1 ? squeezed : least))
  const { widths, ...view } = tight.inView > roomy.inView ? tight : roomy
  let { inView, left } = view
  // A column that is cut by the edge shows that the table can be scrolled.
  if (left < leastVisiblePart && inView > 1 && !needs.some(({ stays }) => stays)) left += widths[--inView]!
  const isCut = left >= leastVisiblePart
  if (isCut) left -= Math.min(left, Math.max(leastVisiblePart, 0.65 * widths[inView]!))
  for (let place = 0; place < inView; place++) widths[place]! += left / inView
  return { tracks: widths.map(px).join(' '), width: px(sum(widths)), isCut }

  /** Counts the columns that are fully visible, and returns the remaining width. */
  function fit(widths: number[]) {
    let left = room - sum(needs.filter(({ stays }) => stays).map(({ least }) => least))
    let inView = 0
    while (!needs[inView]!.stays && widths[inView]! <= left) left -= widths[inView++]!
    return { widths, inView, left }
  }
}

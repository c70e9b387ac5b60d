/**
 * Allows a line break between the parts of a duration: "2小时" "24分", and after a number of ten thousands: "1.95" "万转".
 * Allows none between a number and its Uyghur ending: "1-زاۋۇت".
 */
export const addFigureBreaks = (text: string) => text
  .replace(/([\u2e80-\ufaff])(?=\d)|(\d)(?=万[\u4e00-\u9fff])/g, '$&\u200b')
  .replace(/\d-(?=[\u0600-\u06ff])/g, '$&\u2060')

let dictionary: Intl.Segmenter | undefined

/** The word "当班" (on duty). The browser's dictionary would split "当班上盘" into "当", "班上" and "盘". */
const shiftWord = /(当班)/

/**
 * Splits Chinese text into words of two characters. If the number of characters is odd, the first word has three.
 * Names of jobs and figures have their word of three characters at the end: "细纱", "挡车工"; "当班", "接头数".
 */
const splitInPairs = (letters: string): string[] => {
  const first = letters.length % 2 && !/[工数率]$/.test(letters) ? 3 : 2
  return letters.length < 4 ? [letters] : [letters.slice(0, first), ...splitInPairs(letters.slice(first))]
}

/**
 * Splits Chinese text into words, such as "计划", "揩车", "时间". Unknown words are guessed, and single characters are
 * joined to their neighbours.
 */
function splitWords(text: string): string[] {
  if (!('Segmenter' in Intl)) return splitInPairs(text)
  dictionary ??= new Intl.Segmenter('zh', { granularity: 'word' })
  const parts: string[] = []
  let wasLetter = false
  const segments = text.split(shiftWord).flatMap(part =>
    shiftWord.test(part) ? part : Array.from(dictionary!.segment(part), ({ segment }) => segment))
  for (const segment of segments) {
    const isLetter = segment.length === 1
    if (isLetter && wasLetter) parts.push(parts.pop() + segment)
    else parts.push(segment)
    wasLetter = isLetter
  }
  const words: string[] = []
  for (const part of parts.flatMap(splitInPairs)) {
    const isAlone = part.length === 1 || words[0]?.length === 1
    words.push(isAlone && words.length ? words.pop() + part : part)
  }
  return words
}

const wordsWithBreaks = new Map<string, string>()

/**
 * Allows a line break before a unit or an abbreviation, so that none is needed within it: "熟条" "g/5m". A size breaks
 * between its numbers: "37×28×" "0.8".
 */
const addUnitBreaks = (text: string) => text.replace(/[\u4e00-\u9fff](?=\(|[A-Za-z][\w/%])|×(?=\d)/g, '$&\u200b')

/** Allows line breaks only between words. For short texts, not for sentences. */
export const addWordBreaks = (text: string) => addUnitBreaks(addFigureBreaks(text)).replace(/[\u4e00-\u9fff]{4,}/g, words => {
  if (!wordsWithBreaks.has(words)) wordsWithBreaks.set(words, splitWords(words).join('\u200b'))
  return wordsWithBreaks.get(words)!
})

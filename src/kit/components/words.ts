/** A line may break between the parts of a length of time: "2小时" "24分". */
export const apart = (text: string) => text.replace(/([\u2e80-\ufaff])(?=\d)/g, '$1\u200b')

let dictionary: Intl.Segmenter | undefined

/** "计划", "揩车", "时间". Letters that the phone's dictionary knows no word for belong together, a single one to its neighbour. */
function chineseWords(text: string): string[] {
  if (!('Segmenter' in Intl)) return [text]
  dictionary ??= new Intl.Segmenter('zh', { granularity: 'word' })
  const parts: string[] = []
  let wasLetter = false
  for (const { segment } of dictionary.segment(text)) {
    const isLetter = segment.length === 1
    if (isLetter && wasLetter) parts.push(parts.pop() + segment)
    else parts.push(segment)
    wasLetter = isLetter
  }
  const words: string[] = []
  for (const part of parts) {
    const isAlone = part.length === 1 || words[0]?.length === 1
    words.push(isAlone && words.length ? words.pop() + part : part)
  }
  return words
}

const halves = (word: string) => word.length < 4 ? word : `${word.slice(0, Math.ceil(word.length / 2))}\u200b${word.slice(Math.ceil(word.length / 2))}`

const broken = new Map<string, string>()

/** Elsewhere than in sentences lines break between words; a long Chinese one that must break itself leaves no letter alone. */
export const breakable = (text: string) => apart(text).replace(/[\u4e00-\u9fff]{4,}/g, words => {
  if (!broken.has(words)) broken.set(words, chineseWords(words).map(halves).join('\u200b'))
  return broken.get(words)!
})

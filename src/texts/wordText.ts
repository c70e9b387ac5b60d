import { locale } from './locale'
import { isolate, t, type TextKey } from './t'

/**
 * A short text of the back end, such as "病假" or "水电、门窗", in the reader's language. Unknown words stay unchanged,
 * and dates keep their order among Uyghur words. Only for display: requests send the original word.
 */
export function wordText(sent: string): string
export function wordText(sent: string | null | undefined): string | undefined
export function wordText(sent: string | null | undefined) {
  if (!sent || locale.value !== 'ug-CN') return sent ?? undefined
  return isolateDates(isChinese(sent) ? sent.split(' · ').map(translate).join(' · ') : sent)
}

const isChinese = (text: string) => /\p{Script=Han}/u.test(text)

/** Translates a word, or several words of which all are known. */
function translate(sent: string) {
  const texts = sent.split(/(\s*[\s、，,/|-]\s*)/).map((part, place) => place % 2 ? part.replace(/[、，]/, '، ') : findText(part))
  return findText(sent) ?? (texts.includes(undefined) ? sent : texts.join(''))
}

function findText(word: string): string | undefined {
  if (!isChinese(word)) return word
  const key = `word.${word}` as TextKey
  const text = t(key)
  return text.endsWith(key) ? findCompound(word) : text
}

/**
 * Translates a name that consists of known words: a machine with its kind and number, such as "12号精梳机" or "尾纱4号机",
 * or a mill with its workshop, such as "纺一厂细纱车间".
 */
function findCompound(name: string) {
  const [, start = '', number, unit, end = ''] = /^(\p{Script=Han}*)(\d+)号([A-Z]?)(\p{Script=Han}+)$/u.exec(name) ?? []
  const kind = start + end
  const machine = kind && (findText(kind) ?? findText(kind.replace(/机$/, '')))
  if (machine) return `${machine} ${number}${unit}`
  const parts = /^(.+?厂)(.+)$/.exec(name)?.slice(1).map(findText)
  return parts?.every(part => part) ? parts.join(' ') : undefined
}

/** Isolates dates, times, their ranges and "0.5/10": otherwise "06-18 14:20" would read "14:20 18-06" after an Uyghur word. */
const isolateDates = (text: string) => text.replace(/\d+(?:\.\d+)?(?:[-–:/]\d+(?:\.\d+)?)+(?:\s*[-–~]?\s*\d+(?:[-–:/]\d+)+)*/g, isolate)

import { locale } from './locale'
import { t, type TextKey } from './t'

/**
 * A word of a short list that the back end sends in Chinese, such as "病假", in the reader's language. Words without
 * a text stay as they were sent. Only for display: the back end gets its own word back.
 */
export function wordText(sent: string): string
export function wordText(sent: string | null | undefined): string | undefined
export function wordText(sent: string | null | undefined) {
  if (!sent) return sent ?? undefined
  if (locale.value !== 'ug-CN' || !/^[\u4e00-\u9fff]/.test(sent)) return sent
  const key = `word.${sent}` as TextKey
  const text = t(key)
  return text === key ? sent : text
}

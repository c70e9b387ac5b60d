import { locale } from './locale'
import { t, type TextKey } from './t'

/**
 * A word from a short list of the back end, such as "病假", in the reader's language. Unknown words stay unchanged.
 * Only for display: requests send the original word.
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

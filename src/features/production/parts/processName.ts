import { t, type TextKey } from '@/texts'

/** "细纱", and nothing for a code that the catalogs don't know. */
export function processName(code: string | null | undefined) {
  const key = `process.${code}` as TextKey
  const text = t(key)
  return text === key ? '' : text
}

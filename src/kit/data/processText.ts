import { t, wordText, type TextKey } from '@/texts'

/** The name of a process without the ending "工序" ("process"). The back end sends it with or without. */
export const shortProcessName = (sent: string | null | undefined) => sent?.replace(/工序$/, '')

/** The name of a process or plant in the user's language. In Chinese it stays as the back end sends it. */
export function processText(sent: string | null | undefined): string | undefined {
  const whole = sent || undefined
  const name = shortProcessName(whole)
  const text = wordText(name)
  return text === name ? whole : text
}

/** The name of a process in the user's language, found by its code. */
export function nameOfProcess({ code, label }: { code?: string, label: string }) {
  const key = `process.${code}` as TextKey
  const text = t(key)
  return text === key ? processText(label) ?? '' : text
}

import type chinese from './zh-CN.json'

export type TextKey = keyof typeof chinese
export type Catalog = Readonly<Record<TextKey, string>>

type Plain = string | number | boolean
type Named = Readonly<Record<string, unknown>> | null
type Listed = readonly unknown[]

let catalog: Partial<Catalog> = {}

export function addTexts(texts: Partial<Catalog>) {
  catalog = { ...catalog, ...texts }
}

/** The text of a key. Placeholders such as {name} are filled from a record, {0} and {1} from a list or several values. */
export function t(key: TextKey, ...values: [] | [Named | Listed] | [Plain, Plain, ...Plain[]]): string {
  return fromRight(filled(catalog[key] ?? key, values))
}

function filled(text: string, values: readonly unknown[]) {
  if (values.length === 0) return text
  if (values.length > 1) return fillListed(text, values)
  const [only] = values
  return isList(only) ? fillListed(text, only) : fillNamed(text, only as Named)
}

/** Uyghur texts that begin with a Latin word or a Chinese name need a mark to run from right to left. */
const fromRight = (text: string) =>
  /^\P{L}*[\p{Script=Latin}\p{Script=Han}]/u.test(text) && isUyghur(text) ? `\u200f${text}` : text

const isUyghur = (text: string) => /[\u0600-\u06ff]/.test(text)

const isList = (value: unknown): value is Listed => Array.isArray(value)

const fillNamed = (text: string, values: Named) =>
  text.replace(/\{(\w+)\}/g, (_, name: string) => asText(values?.[name], text))

const fillListed = (text: string, values: Listed) =>
  text.replace(/\{(\d+)\}/g, (_, place: string) => asText(values[place as unknown as number], text))

/** Isolates dates and ranges from Uyghur words around them: otherwise 06-18 would read 18-06. */
function asText(value: unknown, around: string) {
  const text = String(value ?? '')
  return /\d-\d/.test(text) && isUyghur(around) ? isolate(text) : text
}

/** Keeps the order within a text, whatever stands around it. */
export const isolate = (text: string) => /^\u2068[^\u2069]*\u2069$/.test(text) ? text : `\u2068${text}\u2069`

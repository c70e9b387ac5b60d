import type { AnyPage } from './declaration'

/** The query of a page, as text. */
export type Query = Readonly<Partial<Record<string, string>>>

type Value = string | number | boolean | null | undefined

/** The values that an opener passes. Only the keys of the page are allowed. */
export type QueryOf<Keys extends string> =
  Readonly<[Keys] extends [never] ? Record<string, never> : Partial<Record<Keys, Value>>>

export function asQuery(values: Readonly<Partial<Record<string, Value>>> = {}): Query {
  const given = Object.entries(values).filter(([, value]) => value !== null && value !== undefined)
  return Object.fromEntries(given.map(([key, value]) => [key, String(value)]))
}

const flags: Readonly<Partial<Record<string, boolean>>> = { 1: true, true: true, 0: false, false: false }

/** Reads a yes or no of a query. */
export const flagOf = (value: string | undefined) => flags[value?.toLowerCase() ?? '']

/** Tokens in a link sign their user in. They are read, but never written into an address. */
const tokens = ['ssoToken', 'token']

export function toAddress({ path }: AnyPage, query: Query) {
  const pairs = Object.entries(query)
    .filter(([key]) => !tokens.includes(key))
    .map(([key, value = '']) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}

/** Words that other apps write for missing values. */
const missing = ['null', 'undefined']

export function fromAddress(address: string): { path: string, query: Query } {
  const [, path = '', search = ''] = /^\/*([^?]*)\??(.*)$/.exec(address) ?? []
  const pairs = search.split('&').filter(Boolean).map(pair => {
    const [, key = '', value = ''] = /^([^=]*)=?(.*)$/.exec(pair) ?? []
    return [decoded(key), decoded(value)]
  })
  return { path, query: Object.fromEntries(pairs.filter(([, value]) => !missing.includes(value!))) }
}

function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text // A link written by hand may be encoded wrongly. Its text then stays unchanged.
  }
}

import type { AnyPage } from './declaration'

/** The query in the address of a page. All values are texts. */
export type Query = Readonly<Partial<Record<string, string>>>

type Value = string | number | boolean | null | undefined

/** The query that code passes to open a page. The compiler allows only the keys that the page declares. */
export type QueryOf<Keys extends string> =
  Readonly<[Keys] extends [never] ? Record<string, never> : Partial<Record<Keys, Value>>>

export function asQuery(values: Readonly<Partial<Record<string, Value>>> = {}): Query {
  const given = Object.entries(values).filter(([, value]) => value !== null && value !== undefined)
  return Object.fromEntries(given.map(([key, value]) => [key, String(value)]))
}

const flags: Readonly<Partial<Record<string, boolean>>> = { 1: true, true: true, 0: false, false: false }

/** Reads a boolean from a query: "true" or "1", "false" or "0". Returns undefined for anything else. */
export const flagOf = (value: string | undefined) => flags[value?.toLowerCase() ?? '']

/** Tokens in a link sign their user in. They are read, but never written into an address. */
const tokens = ['ssoToken', 'token']

export function toAddress({ path }: AnyPage, query: Query) {
  const pairs = Object.entries(query)
    .filter(([key]) => !tokens.includes(key))
    .map(([key, value = '']) => `${encodeURIComponent(key)}=${encodeURIComponent(value)}`)
  return pairs.length ? `${path}?${pairs.join('&')}` : path
}

/**
 * Whether a text in a link stands for no value: "null" and "undefined", which other apps write, and names that every
 * object has, such as "__proto__", since pages look up texts of their address in tables.
 */
const isNothing = (text: string) => ['null', 'undefined'].includes(text) || text in Object.prototype

export function fromAddress(address: string): { path: string, query: Query } {
  const [, path = '', search = ''] = /^\/*([^?]*)\??(.*)$/.exec(address) ?? []
  const pairs = search.split('&').filter(Boolean).map(pair => {
    const [, key = '', value = ''] = /^([^=]*)=?(.*)$/.exec(pair) ?? []
    return [decoded(key), decoded(value)] as const
  })
  return { path, query: Object.fromEntries(pairs.filter(pair => !pair.some(isNothing))) }
}

function decoded(text: string) {
  try {
    return decodeURIComponent(text)
  } catch {
    return text // A link written by hand may be encoded wrongly. Its text then stays unchanged.
  }
}

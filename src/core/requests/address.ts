type Value = string | number | boolean | null | undefined

/** The parameters of a request's query. An array repeats its key for each value. Null and undefined are left out. */
export type Params = Readonly<Record<string, Value | readonly Value[]>>

/** Builds the path of a request. path`task/${id}/files` encodes `id`, so that no value can change the meaning of the path. */
export function path(texts: TemplateStringsArray, ...values: (string | number)[]): string {
  const segments = values.map(value => {
    if (/^\.{1,2}$/.test(String(value))) throw new TypeError(`Not a part of a path: ${value}`)
    return encodeURIComponent(value)
  })
  return String.raw({ raw: texts }, ...segments)
}

export function withQuery(url: string, params: Params = {}): string {
  const pairs = Object.entries(params).flatMap(([key, value]) => [value].flat()
    .filter(one => one !== null && one !== undefined)
    .map(one => `${encodeURIComponent(key)}=${encodeURIComponent(one as string)}`))
  if (!pairs.length) return url
  return url + (url.includes('?') ? '&' : '?') + pairs.join('&')
}

/** The names under which requests send the ids of records that exist already. */
const idNames = /^(id|taskId|taskIds|fileIdList)$/

/**
 * Whether a request contains an empty id, because the back end has sent a record without its id. Paths can also lack
 * the job type of the user.
 */
export function lacksId({ url, params, data }: { url: string, params?: Params, data?: unknown }): boolean {
  if (/\/(\/|$)/.test(url)) return true
  if (Array.isArray(data)) return data.includes('')
  const fields = data instanceof FormData ? {} : data as object | undefined
  return Object.entries({ ...params, ...fields }).some(([name, value]) => idNames.test(name) && [value].flat().includes(''))
}

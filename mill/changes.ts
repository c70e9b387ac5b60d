/**
 * Changes that tests apply to responses. The app has to work with other back ends, too, and these might write the
 * same data differently.
 *
 * - `withoutNulls`: fields without a value are left out.
 * - `onlyInForm`: fields of a record that its `formData` repeats are null outside of `formData`.
 * - `missing`: one in eight fields is left out, except for lists and records.
 * - `retyped`: numbers become strings, and strings of digits become numbers.
 * - `unrounded`: numbers have all their decimals, as 1.8000000000000005.
 * - `isoTimes`: "2025-06-18 14:20:00" becomes "2025-06-18T14:20:00".
 * - `reshaped`: times have a fraction or a time zone, or are numbers. Days have a time, or lack zeros. The content of some
 *   replies stands in a field such as `data`.
 * - `withoutLists`: a third of the lists becomes null, another third an empty object.
 * - `wrapped`: the content is wrapped in a second `data`.
 */
const replyChanges = {
  withoutNulls: content => changeRecords(content, (value, drop) => value === null ? drop : value),
  onlyInForm: content => changeRecords(content, (value, _, name, { formData }) =>
    name !== 'formData' && isRecord(formData) && name in formData ? null : value),
  missing: (content, seed) => changeRecords(content, (value, drop, name, record) =>
    typeof value !== 'object' && isChosen(8, seed, name, record) ? drop : value),
  retyped: content => changeValues(content, retype),
  unrounded: content => changeValues(content, value =>
    typeof value === 'number' && !Number.isInteger(value) ? value * (1 + Number.EPSILON) : value),
  isoTimes: content => changeValues(content, value =>
    typeof value === 'string' ? value.replace(/^(\d{4}-\d\d-\d\d) (\d\d:\d\d:\d\d)$/, '$1T$2') : value),
  reshaped: (content, seed) => enclose(changeValues(content, (value, place) =>
    typeof value === 'string' ? reshapeTime(value, hashOf(`${seed} ${place}`)) : value), seed),
  withoutLists: (content, seed) => changeValues(content, (value, place) => {
    if (!Array.isArray(value)) return value
    return [null, {}, value][hashOf(`${seed} ${place}`) % 3]
  }),
  wrapped: content => ({ data: content }),
} satisfies Record<string, (content: unknown, seed: string) => unknown>

export type ReplyChange = keyof typeof replyChanges

/** Applies a change to a response. The same request always gets the same changes, so that a failed test can be repeated. */
export const changeReply = (change: ReplyChange, content: unknown, request: string): unknown =>
  replyChanges[change](JSON.parse(JSON.stringify(content ?? null)), request)

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Applies `change` to each value of a tree, parents before their children. `place` is the path of the value, such as
 * "/list/0/name".
 */
function changeValues(value: unknown, change: (value: unknown, place: string) => unknown, place = ''): unknown {
  const changed = change(value, place)
  if (Array.isArray(changed)) return changed.map((entry, index) => changeValues(entry, change, `${place}/${index}`))
  if (!isRecord(changed)) return changed
  return Object.fromEntries(Object.entries(changed).map(([name, field]) => [name, changeValues(field, change, `${place}/${name}`)]))
}

const dropped = Symbol('dropped')

/** Applies `change` to each field of all records in a tree. A field is left out if `change` returns `drop`. */
function changeRecords(content: unknown, change: (value: unknown, drop: symbol, name: string, record: Fields) => unknown) {
  return changeValues(content, value => isRecord(value)
    ? Object.fromEntries(Object.entries(value)
      .map(([name, field]) => [name, change(field, dropped, name, value)] as const)
      .filter(([, field]) => field !== dropped))
    : value)
}

function retype(value: unknown) {
  if (typeof value === 'number') return String(value)
  return typeof value === 'string' && /^\d+$/.test(value) && String(Number(value)) === value ? Number(value) : value
}

/** Writes a time or a day in one of the forms that back ends use. `choice` selects it. */
function reshapeTime(written: string, choice: number) {
  if (/^\d\d:\d\d:\d\d$/.test(written)) return `${written}.0000000`
  if (/^\d{4}-\d\d-\d\d$/.test(written)) return [`${written} 00:00:00`, written.replace(/-0/g, '-')][choice % 2]
  if (!/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/.test(written)) return written
  const withZone = `${written.replace(' ', 'T')}.000+08:00`
  const moment = Date.parse(withZone)
  return [moment, String(moment), String(moment / 1000), withZone, `${written}.0`][choice % 5]
}

/** The addresses whose replies `enclose` changes, besides those with pages of long lists. */
const enclosed = [
  /(mesMaintenanceTask|rollerRegrindLog|ZELVideoTheme|videoCount)\/[\w-]*\d[\w-]*$/,
  /(getRepairTaskList|changeyarnTask\/getList|interval|worktable\/machines|wipingTaskList|rollerRegrindLog\/board)$/,
  /(AppWorkProcedures\/list|teamleader\/queryData|monthPackingSummary)$/,
]

/** Puts the content of a reply into a field: a page of a long list into `page` or `data`, other content into `data`. */
function enclose(content: unknown, request: string) {
  const isPage = isRecord(content) && Array.isArray(content.records) && 'total' in content
  if (isPage && hashOf(request) % 2) return { page: content }
  const path = request.replace(/\?.*/, '')
  return isPage || enclosed.some(known => known.test(path)) ? { success: true, data: content } : content
}

/**
 * Whether a field is among those that are changed: about one in `many`. The choice depends on the whole record, so it
 * differs between the rows of a list.
 */
const isChosen = (many: number, seed: string, name: string, record: Fields) =>
  hashOf(`${seed} ${name} ${JSON.stringify(record)}`) % many === 0

function hashOf(text: string) {
  let hash = 2166136261
  for (let place = 0; place < text.length; place++) hash = Math.imul(hash ^ text.charCodeAt(place), 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  return (hash ^ (hash >>> 13)) >>> 0
}

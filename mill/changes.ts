/**
 * Changes of replies on their way to the phone: another back end may write the same records in these ways.
 *
 * - `withoutNulls`: fields without a value are left out.
 * - `onlyInForm`: the fields of a request that also stand in its `formData` are null beside it.
 * - `missing`: one simple field in eight isn't there.
 * - `retyped`: numbers come as texts, and texts of digits as numbers.
 * - `withoutLists`: a third of the lists is null, another third an empty record.
 * - `wrapped`: the content stands once more in a `data` of its own.
 */
export const replyChanges = {
  withoutNulls: content => changeRecords(content, (value, drop) => value === null ? drop : value),
  onlyInForm: content => changeRecords(content, (value, _, name, { formData }) =>
    name !== 'formData' && isRecord(formData) && name in formData ? null : value),
  missing: (content, seed) => changeRecords(content, (value, drop, name, record) =>
    typeof value !== 'object' && isChosen(8, seed, name, record) ? drop : value),
  retyped: content => changeValues(content, retype),
  withoutLists: (content, seed) => changeValues(content, (value, place) => {
    if (!Array.isArray(value)) return value
    return [null, {}, value][hashOf(`${seed} ${place}`) % 3]
  }),
  wrapped: content => ({ data: content }),
} satisfies Record<string, (content: unknown, seed: string) => unknown>

export type ReplyChange = keyof typeof replyChanges

/** The same request is always changed alike. */
export const changeReply = (change: ReplyChange, content: unknown, request: string): unknown =>
  replyChanges[change](JSON.parse(JSON.stringify(content ?? null)), request)

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value)

/** Changes each value of a tree from the outside to the inside; `place` is where it stands. */
function changeValues(value: unknown, change: (value: unknown, place: string) => unknown, place = ''): unknown {
  const changed = change(value, place)
  if (Array.isArray(changed)) return changed.map((entry, index) => changeValues(entry, change, `${place}/${index}`))
  if (!isRecord(changed)) return changed
  return Object.fromEntries(Object.entries(changed).map(([name, field]) => [name, changeValues(field, change, `${place}/${name}`)]))
}

const dropped = Symbol('dropped')

/** Changes the fields of all records of a tree; one that becomes `drop` is left out. */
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

/** Whether a field is one in `many`; rows of a list lack different ones. */
const isChosen = (many: number, seed: string, name: string, record: Fields) =>
  hashOf(`${seed} ${name} ${JSON.stringify(record)}`) % many === 0

function hashOf(text: string) {
  let hash = 2166136261
  for (let place = 0; place < text.length; place++) hash = Math.imul(hash ^ text.charCodeAt(place), 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  return (hash ^ (hash >>> 13)) >>> 0
}

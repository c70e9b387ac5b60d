/** Changes a response, as tests need it. `request` is the address with its query, without "/api/". */
export type ReplyChange = (content: unknown, request: string) => unknown

type Fields = Record<string, unknown>

/**
 * Changes that remove content or write it in a way that no back end should. Pages may look different then, but have to
 * work. `otherForms.ts` has the forms with the same meaning.
 *
 * - `onlyInForm`: fields of a record that its `formData` repeats are null outside of `formData`.
 * - `missing`: one in eight fields is left out, except for lists and records.
 * - `unrounded`: numbers have all their decimals, as 1.8000000000000005.
 * - `withoutLists`: a third of the lists becomes null, another third an empty object.
 */
export const replyChanges: Record<'onlyInForm' | 'missing' | 'unrounded' | 'withoutLists', ReplyChange> = {
  onlyInForm: content => changeRecords(content, record =>
    changeFields(record, (value, name) => name !== 'formData' && isRecord(record.formData) && name in record.formData ? null : value)),
  missing: (content, request) => changeRecords(content, record =>
    changeFields(record, (value, name) => typeof value !== 'object' && isChosen(8, request, name, record) ? undefined : value)),
  unrounded: content => changeValues(content, value =>
    typeof value === 'number' && !Number.isInteger(value) ? value * (1 + Number.EPSILON) : value),
  withoutLists: (content, request) => changeValues(content, (value, place) => {
    if (!Array.isArray(value)) return value
    return [null, {}, value][hashOf(`${request} ${place}`) % 3]
  }),
}

export const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null && !Array.isArray(value)

/**
 * Applies `change` to each value of a tree, parents before their children. `place` is the path of the value, such as
 * "/list/0/name".
 */
export function changeValues(value: unknown, change: (value: unknown, place: string) => unknown, place = ''): unknown {
  const changed = change(value, place)
  if (Array.isArray(changed)) return changed.map((entry, index) => changeValues(entry, change, `${place}/${index}`))
  if (!isRecord(changed)) return changed
  return Object.fromEntries(Object.entries(changed).map(([name, field]) => [name, changeValues(field, change, `${place}/${name}`)]))
}

/** Applies `change` to each record in a tree. */
export const changeRecords = (content: unknown, change: (record: Fields) => Fields) =>
  changeValues(content, value => isRecord(value) ? change(value) : value)

/** Applies `change` to each field of a record. Leaves out the fields for which it returns undefined. */
export const changeFields = (record: Fields, change: (value: unknown, name: string) => unknown): Fields =>
  Object.fromEntries(Object.entries(record)
    .map(([name, value]) => [name, change(value, name)] as const)
    .filter(([, value]) => value !== undefined))

/**
 * Whether a field is among those that are changed: about one in `many`. The choice depends on the whole record, so it
 * differs between the rows of a list.
 */
const isChosen = (many: number, seed: string, name: string, record: Fields) =>
  hashOf(`${seed} ${name} ${JSON.stringify(record)}`) % many === 0

/** Turns a text into a number that looks random, so that equal requests get equal changes. */
export function hashOf(text: string) {
  let hash = 2166136261
  for (let place = 0; place < text.length; place++) hash = Math.imul(hash ^ text.charCodeAt(place), 16777619)
  hash = Math.imul(hash ^ (hash >>> 15), 2246822507)
  return (hash ^ (hash >>> 13)) >>> 0
}

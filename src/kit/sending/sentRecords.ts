import type { RecordKey } from './storedDrafts'

type Fields = Readonly<Record<string, unknown>>

const asText = (value: unknown) => String(value ?? '').trim()

/**
 * Returns a test that finds the records that equal a sent form. Lists may leave fields out, so an empty field counts as
 * equal. That is safe only in `findEqual`, which also knows the records from before the form was sent.
 */
export const agreesWith = (sent: Fields) => (record: Fields) =>
  Object.entries(sent).every(([name, value]) => ['', asText(value)].includes(asText(record[name])))

/**
 * Returns a key for each record. Records without an id are told apart by the time of their creation, and counted if they
 * have none or the same.
 */
export const keysOf = (records: readonly { id?: RecordKey, createTime?: string }[]): RecordKey[] =>
  records.map(({ id, createTime = '' }, place) =>
    id || `${createTime} ${records.slice(0, place).filter(earlier => (earlier.createTime ?? '') === createTime).length}`)

/**
 * Checks whether a form was stored, by the ids of its files: each upload gets new ones, so no other record has them.
 * `found` holds the file ids of the latest records. Rejects if they are missing in a record, which may be that of the
 * form.
 */
export async function isAmongFiles(sent: string, found: readonly (string | undefined | Promise<string | undefined>)[]) {
  const replies = await Promise.allSettled(found)
  if (replies.some(reply => reply.status === 'fulfilled' && reply.value === sent)) return true
  const files = await Promise.all(found) // Rejects if a request has failed.
  if (files.includes(undefined)) throw new Error('The back end lists a record without its files')
  return false
}

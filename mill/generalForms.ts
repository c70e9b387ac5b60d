import { changeFields, changeRecords, changeValues, hashOf, isRecord, type ReplyChange } from './changes'

// Other forms with the same meaning that a back end may give to all its replies.

/** Leaves out nulls, and writes "2025-06-18 14:20:00" as "2025-06-18T14:20:00". */
export const writeTersely: ReplyChange = content => changeValues(content, value => {
  if (isRecord(value)) return changeFields(value, field => field ?? undefined)
  return typeof value === 'string' ? value.replace(/^(\d{4}-\d\d-\d\d) (\d\d:\d\d:\d\d)$/, '$1T$2') : value
})

/** Writes numbers as texts and texts of digits as numbers, and puts the content into a second `data`. */
export const retype: ReplyChange = content => ({ data: changeValues(content, value => {
  if (typeof value === 'number') return String(value)
  return typeof value === 'string' && /^\d+$/.test(value) && String(Number(value)) === value ? Number(value) : value
}) })

/**
 * Writes times with a fraction or a time zone, or as numbers, and days with a time or without zeros. Puts the content of
 * some replies into a field such as `data`.
 */
export const reshape: ReplyChange = (content, request) => enclose(changeValues(content, (value, place) =>
  typeof value === 'string' ? reshapeTime(value, hashOf(`${request} ${place}`)) : value), request)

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

/** Writes a blank behind names and work numbers. */
export const addBlanks: ReplyChange = content => changeRecords(content, record => changeFields(record, (value, name) =>
  typeof value === 'string' && value !== '' && /(name|jobNum|jobNumber|workCode)$/i.test(name) ? `${value} ` : value))

/** The names of fields in the replies of each group of addresses, such as "admin/mesMaintenanceTask". */
const knownFields = new Map<string, Set<string>>()

const groupOf = (request: string) => request.split('/', 2).join('/')

/** Whether an object has fields with names, and not keys such as ids or days. */
const hasFields = (record: object) => Object.keys(record).every(name => /^[a-z]\w*$/.test(name))

/** Remembers the fields of a reply for `addOtherFields`, and leaves the reply as it is. */
export const noteFields: ReplyChange = (content, request) => {
  const group = groupOf(request)
  const names = knownFields.get(group) ?? new Set()
  knownFields.set(group, names)
  return changeRecords(content, record => {
    if (hasFields(record)) for (const name of Object.keys(record)) names.add(name)
    return record
  })
}

/** The address of a form that shows fields without a value, but leaves out missing ones. */
const withChosenFields = /wipingEvaluationForm/

/** Adds to each record the fields that other replies of the same group of addresses have, without values. */
export const addOtherFields: ReplyChange = (content, request) => {
  if (withChosenFields.test(request)) return content
  const others = Object.fromEntries([...knownFields.get(groupOf(request)) ?? []].map(name => [name, null]))
  return changeRecords(content, record => hasFields(record) ? { ...others, ...record } : record)
}

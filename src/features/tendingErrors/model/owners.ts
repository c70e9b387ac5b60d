import type { SessionInfo } from '@/core'
import { readFields, readList } from '@/shared/approval'
import type { Fields } from './machine'

const ownerFields = [
  'jobNumber', 'staffCode', 'workCode', 'userId', 'staffId', 'creator', 'createBy', 'createUser', 'applyUser', 'submitter',
  'creatorJobNumber', 'createJobNumber', 'createUserJobNumber', 'applyJobNumber', 'submitterJobNumber',
]

/**
 * Whether the user has sent a report. Reports name their sender in different fields. Reports without a sender count
 * as the user's own.
 */
export function isOwn(record: Fields, { syncJobNumber, userId, username }: Pick<SessionInfo, 'syncJobNumber' | 'userId' | 'username'>) {
  const form = readFields(record.formData ?? record.paramMap)
  const applicants = [record.root, form.root].map(root => readList(root)[0] ?? readFields(root))
  const owners = [...ownerFields.map(name => record[name]), ...applicants.flatMap(({ workCode, userId, id }) => [workCode, userId, id])]
    .map(owner => String(owner ?? '').trim()).filter(Boolean)
  return !owners.length || owners.some(owner => [syncJobNumber, userId, username].includes(owner))
}

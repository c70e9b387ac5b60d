import { files, openedFolder, records, storage } from '@/platform'

/** Names in `storage` under which the phone keeps data that the signed-in user has seen. */
const values = ['forum', 'park_person_cache', 'zel-closed-lists'] as const

/** Prefixes of such data in `records`: staff cards, and the events of debug mode. */
const prefixes = ['worker_info_', 'debug/'] as const

export type UserDataName = typeof values[number]

/**
 * Deletes what the phone has stored for the user at the end of the session. The names stand in one list, since the
 * code that stores the data may not have loaded in this run of the app.
 */
export function forgetUserData() {
  values.forEach(storage.remove)
  Promise.all([...prefixes.map(records.clear), removeOpenedFiles()]).catch(error => console.warn('[session]', error))
}

const removeOpenedFiles = async () => Promise.all((await files.list(openedFolder)).map(({ path }) => files.remove(path)))

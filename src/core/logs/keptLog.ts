import { storage } from '@/platform'

const mostEntries = 80

/** Reads the stored entries of a log. Other versions of the app and debuggers may have stored them in another form. */
function entriesIn(kept: unknown): object[] {
  if (Array.isArray(kept)) return kept.filter(entry => typeof entry === 'object' && entry !== null)
  if (typeof kept === 'string' && kept) return [{ msg: kept }]
  return typeof kept === 'object' && kept !== null ? [kept] : []
}

/** A small log on the phone that keeps the latest entries, oldest first. */
export const keptLog = <Entry>(storedUnder: string) => {
  const getAll = () => entriesIn(storage.get(storedUnder)) as Entry[]
  return {
    getAll,
    add: (entry: Entry) => { storage.set(storedUnder, [...getAll(), entry].slice(-mostEntries)) },
    clear: () => { storage.remove(storedUnder) },
  }
}

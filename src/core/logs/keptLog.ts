import { storage } from '@/platform'

const most = 80

/** The entries in whatever is stored there: other versions of the app, and people with a debugger, write there, too. */
function entriesIn(kept: unknown): object[] {
  if (Array.isArray(kept)) return kept.filter(entry => typeof entry === 'object' && entry !== null)
  if (typeof kept === 'string' && kept) return [{ msg: kept }]
  return typeof kept === 'object' && kept !== null ? [kept] : []
}

/** The latest entries of a small log, oldest first. */
export const keptLog = <Entry>(storedUnder: string) => {
  const getAll = () => entriesIn(storage.get(storedUnder)) as Entry[]
  return {
    getAll,
    add: (entry: Entry) => { storage.set(storedUnder, [...getAll(), entry].slice(-most)) },
    clear: () => { storage.remove(storedUnder) },
  }
}

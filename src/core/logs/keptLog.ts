import { storage } from '@/platform'

const mostEntries = 80

/** Reads the stored entries of a log. Other versions of the app may have stored them as a JSON text within the JSON. */
function entriesIn(kept: unknown): object[] {
  if (typeof kept === 'string') return entriesIn(parsed(kept))
  return [kept].flat().filter(entry => typeof entry === 'object' && entry !== null)
}

function parsed(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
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

import { storage } from '@/platform'

const most = 80

/** The latest entries of a small log, oldest first. */
export const keptLog = <Entry>(storedUnder: string) => {
  const getAll = () => storage.get<Entry[]>(storedUnder) ?? []
  return {
    getAll,
    add: (entry: Entry) => { storage.set(storedUnder, [...getAll(), entry].slice(-most)) },
    clear: () => { storage.remove(storedUnder) },
  }
}

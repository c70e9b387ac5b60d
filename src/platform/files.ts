import { openTable } from './database'

const table = openTable<Blob>('files')

type Path = `_doc/${string}` | `_downloads/${string}`

/** The app's own folders on the phone. */
export const files = {
  /** Nothing, when there is no such file. */
  read: (path: Path) => table.get(path),
  write: (path: Path, content: Blob | string) => table.set(path, new Blob([content])),
  remove: (path: Path) => table.remove(path),
  /** The files of a folder and of those below it, by their path. */
  list: async (folder: Path) =>
    (await table.list(`${folder}/`)).map(({ key, value }) => ({ path: key as Path, size: value.size })),
}

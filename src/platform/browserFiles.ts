import { openTable } from './database'
import type { ShellFiles } from './runtime'

const table = openTable<Blob>('files')

/** Stands in for the files of a phone shell in a browser. */
export const browserFiles: ShellFiles = {
  read: path => table.get(path),
  write: (path, content) => table.set(path, content),
  remove: path => table.remove(path),
  list: async folder => (await table.list(`${folder}/`)).map(({ key, value }) => ({ path: key, size: value.size })),
  async addressOf(path) {
    const file = await table.get(path)
    return file ? URL.createObjectURL(file) : path
  },
}

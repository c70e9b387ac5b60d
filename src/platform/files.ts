import { runtime, type ShellFiles } from './runtime'

/** Files on the phone, kept by the phone shell. */
export const files: ShellFiles = {
  read: async path => (await runtime()).files.read(path),
  write: async (path, content) => (await runtime()).files.write(path, content),
  remove: async path => (await runtime()).files.remove(path),
  list: async folder => (await runtime()).files.list(folder),
  addressOf: async path => (await runtime()).files.addressOf(path),
}

/** The folder for copies of files that the user has opened in the phone's own viewers. */
export const openedFolder = '_doc/opened'

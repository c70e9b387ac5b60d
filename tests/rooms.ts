import { existsSync, readdirSync } from 'node:fs'

const source = new URL('../src/', import.meta.url)
const rooms = ['kit', 'shared', 'home', ...readdirSync(new URL('features', source)).map(name => `features/${name}`)]

/** Imports a file of each room of the app that has it, such as "tests/forms.ts". Returns the default exports by room. */
export async function importFromRooms<Content>(name: string) {
  const found = rooms.map(room => ({ room, file: new URL(`${room}/${name}`, source) })).filter(({ file }) => existsSync(file))
  return Promise.all(found.map(async ({ room, file }) => ({ room, content: (await import(file.href) as { default: Content }).default })))
}

import { createDecipheriv } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

const read = (name: string) => {
  const file = new URL(`../${name}`, import.meta.url)
  return existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {}
}
/** The app's own setting, found where the app finds it. */
const key = { ...read('.env'), ...read('.env.local'), ...process.env }.VITE_PASSWORD_KEY ?? ''

/** Reads a password as the app sends it: AES in CFB mode, the key also serving as start value. */
export function readPassword(sent: unknown) {
  const cipher = createDecipheriv('aes-128-cfb', key, key)
  return Buffer.concat([cipher.update(String(sent), 'base64'), cipher.final()]).toString('utf8')
}

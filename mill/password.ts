import { createDecipheriv } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

const read = (name: string) => {
  const file = new URL(`../${name}`, import.meta.url)
  return existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {}
}
/** The key with which the app encrypts passwords. It is read from the same settings. */
const key = { ...read('.env'), ...read('.env.local'), ...process.env }.VITE_PASSWORD_KEY ?? ''

/** Decrypts a password from the app: AES in CFB mode, with the key as initialization vector. */
export function readPassword(sent: unknown) {
  const cipher = createDecipheriv('aes-128-cfb', key, key)
  return Buffer.concat([cipher.update(String(sent), 'base64'), cipher.final()]).toString('utf8')
}

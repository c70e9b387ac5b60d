import { createDecipheriv } from 'node:crypto'
import { existsSync, readFileSync } from 'node:fs'
import { parseEnv } from 'node:util'

const read = (name: string) => {
  const file = new URL(`../${name}`, import.meta.url)
  return existsSync(file) ? parseEnv(readFileSync(file, 'utf8')) : {}
}
/** The key with which the app encrypts passwords. It is read from the app's own settings. */
const key = { ...read('.env'), ...read('.env.local'), ...process.env }.VITE_PASSWORD_KEY ?? ''

/** Decrypts a password that the app has sent (AES in CFB mode). The key is also the initialization vector. */
export function readPassword(sent: unknown) {
  const cipher = createDecipheriv('aes-128-cfb', key, key)
  return Buffer.concat([cipher.update(String(sent), 'base64'), cipher.final()]).toString('utf8')
}

import { cfb } from '@noble/ciphers/aes.js'
import { passwordKey } from '../settings'

// The encryption comes from a library: browsers offer no CFB mode, and no encryption at all on pages without https.
const cipher = () => {
  const key = new TextEncoder().encode(passwordKey)
  return cfb(key, key)
}

/** Encrypts a password for sending and storing. */
export const encryptPassword = (password: string) =>
  btoa(String.fromCharCode(...cipher().encrypt(new TextEncoder().encode(password))))

export const decryptPassword = (encrypted: string) =>
  new TextDecoder('utf-8', { fatal: true }).decode(cipher().decrypt(Uint8Array.from(atob(encrypted), letter => letter.charCodeAt(0))))

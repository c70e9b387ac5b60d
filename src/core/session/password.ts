import { cfb } from '@noble/ciphers/aes.js'
import { passwordKey } from '../settings'

// a browser's own encryption has no CFB mode, and none at all on pages without https
const cipher = () => {
  const key = new TextEncoder().encode(passwordKey)
  return cfb(key, key)
}

/** Passwords travel and rest in this form. */
export const encryptPassword = (password: string) =>
  btoa(String.fromCharCode(...cipher().encrypt(new TextEncoder().encode(password))))

export const decryptPassword = (encrypted: string) =>
  new TextDecoder('utf-8', { fatal: true }).decode(cipher().decrypt(Uint8Array.from(atob(encrypted), letter => letter.charCodeAt(0))))

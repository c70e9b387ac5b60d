import { address } from './address'
import { runtime } from './runtime'
import { syscall } from './support'

/** On iPhones, "itms-apps:" and "itms-appss:" open the store, and "itms-services:" an installation that the user has to confirm. */
const safeSchemes = ['http:', 'https:', 'tel:', 'mailto:', 'itms-apps:', 'itms-appss:', 'itms-services:']

/** Opens a web page, phone number or mail address. Other links are refused. */
export function openLink(link: string) {
  if (!isSafeLink(link)) throw new Error(`This link can't be opened: ${link}`)
  const { protocol } = new URL(link, location.href)
  if (protocol.startsWith('http')) open(link, '_blank', 'noopener')
  else location.href = link
}

function isSafeLink(link: string) {
  try {
    return safeSchemes.includes(new URL(link, location.href).protocol)
  } catch {
    return false
  }
}

export const callPhone = (number: string) => openLink('tel:' + number.replace(/[^\d+*#]/g, ''))

export async function copyText(text: string) {
  if (navigator.clipboard) return navigator.clipboard.writeText(text)
  // `navigator.clipboard` is missing on pages without https, so the text is copied from a hidden field.
  const field = document.createElement('textarea')
  field.value = text
  field.style.cssText = 'position:fixed;opacity:0'
  document.body.append(field)
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  if (!copied) throw new Error('The text could not be copied')
}

/** Restarts the app at its home page. */
export function restartApp() {
  address.replace('', { depth: address.note()?.depth ?? 0, pages: [] })
  return syscall(900)
}

export const quitApp = async () => (await runtime()).quit()

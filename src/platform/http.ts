import { takeEarlyReply } from './nextStart'

/** Adds a host to an address that has none. Default: the host of the app. */
export const wholeAddress = (address: string, host?: string) => new URL(address, host || document.baseURI)

type Send = (address: string, options: RequestInit) => Promise<Response>

let sender: Send = (address, options) => takeEarlyReply(address, options)?.catch(() => fetch(address, options)) ?? fetch(address, options)

export const send: Send = (address, options) => sender(address, options)

/** Lets developer tools observe requests. */
export function watchSending(wrap: (send: Send) => Send) {
  sender = wrap(sender)
}

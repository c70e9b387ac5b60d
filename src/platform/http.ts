import { takeEarlyReply } from './nextStart'

/** The whole of an address that may leave out the host of the app. */
export const wholeAddress = (address: string, host?: string) => new URL(address, host || document.baseURI)

type Send = (address: string, options: RequestInit) => Promise<Response>

let sender: Send = (address, options) => takeEarlyReply(address, options)?.catch(() => fetch(address, options)) ?? fetch(address, options)

/** Sends one request over the network. */
export const send: Send = (address, options) => sender(address, options)

/** Lets a developer's tools see what is sent. */
export function watchSending(wrap: (send: Send) => Send) {
  sender = wrap(sender)
}

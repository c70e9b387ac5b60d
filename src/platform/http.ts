/** Sends one request over the network. */
export const send = (address: string, options: RequestInit) => fetch(address, options)

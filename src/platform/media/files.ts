/** An address under which the page can show a file, until it is released. */
export const showFile = (file: Blob) => URL.createObjectURL(file)

export function releaseAddress(address: string) {
  if (address.startsWith('blob:')) URL.revokeObjectURL(address)
}

/** The content of an address on the phone or on a server that allows reading. */
export async function readFile(address: string) {
  const reply = await fetch(address)
  if (!reply.ok) throw new Error(`${address} answered ${reply.status}`)
  return reply.blob()
}

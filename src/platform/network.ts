import { readonly, ref } from 'vue'

const connected = ref(true)

/** False only when the phone is sure to be offline. */
export const online = readonly(connected)

export function followNetwork() {
  const look = () => { connected.value = navigator.onLine }
  addEventListener('online', look)
  addEventListener('offline', look)
  look()
}

/** Whether anything answers at an address. What it answers stays unread. */
export const isReachable = (address: string) =>
  fetch(address, { method: 'HEAD', mode: 'no-cors', credentials: 'omit' }).then(() => true, () => false)

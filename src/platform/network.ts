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

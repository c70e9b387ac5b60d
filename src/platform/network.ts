import { readonly, ref } from 'vue'

const connected = ref(true)

/** Whether the phone has a network connection. False only if it is certainly offline. */
export const online = readonly(connected)

export function followNetwork() {
  const look = () => { connected.value = navigator.onLine }
  addEventListener('online', look)
  addEventListener('offline', look)
  document.addEventListener('visibilitychange', look) // Some phones tell nothing of a connection that returned while they slept.
  look()
}

const lastAnswered = ref(true)

/** Whether the last request got a response. */
export const answered = readonly(lastAnswered)

export const noteAnswer = (hasCome: boolean) => { lastAnswered.value = hasCome }

/** Whether a server answers at an address. The answer itself isn't read. */
export const isReachable = (address: string) =>
  fetch(address, { method: 'HEAD', mode: 'no-cors', credentials: 'omit' }).then(() => true, () => false)

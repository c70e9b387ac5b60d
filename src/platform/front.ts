import { readonly, ref } from 'vue'

const visible = ref(true)

/** Whether the user has the app before him. */
export const inFront = readonly(visible)

export function followFront() {
  const look = () => { visible.value = document.visibilityState === 'visible' }
  document.addEventListener('visibilitychange', look)
  look()
}

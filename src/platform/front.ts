import { readonly, ref } from 'vue'

const visible = ref(true)

/** Whether the app is in the foreground. */
export const inFront = readonly(visible)

export function followFront() {
  const look = () => { visible.value = document.visibilityState === 'visible' }
  document.addEventListener('visibilitychange', look)
  look()
}

import { onMounted, onUnmounted, shallowRef, type Ref } from 'vue'
import type { Size } from './shapes'

/** The size of an element on the screen, also when the phone is turned; nothing before it is drawn. */
export function useSize(element: Readonly<Ref<HTMLElement | null>>) {
  const size = shallowRef<Size>()
  const observer = new ResizeObserver(([entry]) => {
    const { width, height } = entry!.contentRect
    if (width && height) size.value = { width, height }
  })
  onMounted(() => { if (element.value) observer.observe(element.value) })
  onUnmounted(() => observer.disconnect())
  return size
}

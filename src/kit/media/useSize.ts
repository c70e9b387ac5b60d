import { onScopeDispose, shallowRef, watch, type Ref } from 'vue'
import type { Size } from './shapes'

/** The size of an element on the screen; undefined before it is drawn. */
export function useSize(element: Readonly<Ref<HTMLElement | null>>) {
  const size = shallowRef<Size>()
  const observer = new ResizeObserver(([entry]) => {
    const { width, height } = entry!.contentRect
    if (width && height) size.value = { width, height }
  })
  watch(element, now => {
    observer.disconnect()
    if (now) observer.observe(now)
  }, { flush: 'post', immediate: true })
  onScopeDispose(() => observer.disconnect())
  return size
}

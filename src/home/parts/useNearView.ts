import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** The time in milliseconds in which only the visible cards load, so that other cards don't slow them down. */
const headStart = 1000

/**
 * Returns a ref that becomes true once the element is less than a screen's height away from the visible area. It
 * never becomes false again.
 */
export function useNearView(element: Ref<HTMLElement | undefined>) {
  const isNear = ref(false)
  let observer: IntersectionObserver | undefined
  let timer: ReturnType<typeof setTimeout>

  function observe(rootMargin: string) {
    observer?.disconnect()
    if (isNear.value) return
    observer = new IntersectionObserver(entries => {
      if (!entries.some(entry => entry.isIntersecting)) return
      isNear.value = true
      observer?.disconnect()
    }, { root: element.value!.closest('main'), rootMargin })
    observer.observe(element.value!)
  }

  onMounted(() => {
    observe('0%')
    timer = setTimeout(observe, headStart, '100% 0%')
  })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    observer?.disconnect()
  })

  return isNear
}

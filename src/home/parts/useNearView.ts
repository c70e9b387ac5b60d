import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** Milliseconds that the visible cards have the network to themselves. */
const headStart = 1000

/** Becomes true, permanently, once the element is within a screen's height of the visible area. */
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

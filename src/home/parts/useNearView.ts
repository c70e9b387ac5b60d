import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** The time in milliseconds in which only the visible cards load, so that other cards don't slow them down. */
const headStart = 1000

/**
 * Returns whether the element is in the visible area, and whether it has ever been less than a screen's height away
 * from it.
 */
export function useNearView(element: Ref<HTMLElement | undefined>) {
  const isInView = ref(true)
  const isNear = ref(false)
  const observers: IntersectionObserver[] = []
  let timer: ReturnType<typeof setTimeout>

  function observe(rootMargin: string, take: (isWithin: boolean) => void) {
    const observer = new IntersectionObserver(entries => {
      const { isIntersecting, boundingClientRect } = entries.at(-1)!
      // A card without content has no height, but may get content when it reloads.
      take(isIntersecting || !boundingClientRect.height)
    }, { root: element.value!.closest('main'), rootMargin })
    observer.observe(element.value!)
    observers.push(observer)
  }

  onMounted(() => {
    observe('0%', isWithin => {
      isInView.value = isWithin
      isNear.value ||= isWithin
    })
    timer = setTimeout(observe, headStart, '100% 0%', (isWithin: boolean) => { isNear.value ||= isWithin })
  })
  onBeforeUnmount(() => {
    clearTimeout(timer)
    for (const observer of observers) observer.disconnect()
  })

  return { isInView, isNear }
}

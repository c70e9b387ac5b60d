import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** What the user sees has the network to itself for so long. */
const headStart = 1000

/** Turns true, for good, once the user sees the element, or soon will: it is within a screen's height of what he sees. */
export function useNearView(element: Ref<HTMLElement | undefined>) {
  const near = ref(false)
  let observer: IntersectionObserver | undefined
  let timer: ReturnType<typeof setTimeout>

  function observe(rootMargin: string) {
    observer?.disconnect()
    if (near.value) return
    observer = new IntersectionObserver(places => {
      if (!places.some(place => place.isIntersecting)) return
      near.value = true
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

  return near
}

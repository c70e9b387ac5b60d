import { onBeforeUnmount, onMounted, ref, type Ref } from 'vue'

/** Turns true, for good, once the element is within a screen's height of what the user sees. */
export function useNearView(element: Ref<HTMLElement | undefined>) {
  const near = ref(false)
  let observer: IntersectionObserver | undefined

  onMounted(() => {
    observer = new IntersectionObserver(([place]) => {
      if (!place?.isIntersecting) return
      near.value = true
      observer?.disconnect()
    }, { root: element.value!.closest('main'), rootMargin: '100% 0%' })
    observer.observe(element.value!)
  })
  onBeforeUnmount(() => observer?.disconnect())

  return near
}

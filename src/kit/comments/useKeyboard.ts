import { onMounted, onUnmounted, ref } from 'vue'

/** How much of the page's lower end the phone's keyboard covers, in pixels. */
export function useKeyboard() {
  const height = ref(0)
  const view = window.visualViewport
  const measure = () => {
    const covered = view ? innerHeight - view.height - view.offsetTop : 0
    height.value = covered > 60 ? Math.round(covered) : 0 // less is a bar of the browser
  }
  onMounted(() => {
    view?.addEventListener('resize', measure)
    view?.addEventListener('scroll', measure)
    measure()
  })
  onUnmounted(() => {
    view?.removeEventListener('resize', measure)
    view?.removeEventListener('scroll', measure)
  })
  return height
}

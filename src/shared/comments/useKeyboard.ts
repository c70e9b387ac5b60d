import { onMounted, onUnmounted, reactive } from 'vue'

/** The phone's keyboard, in pixels. Some phones lay it over the page, others make the page shorter. */
export function useKeyboard() {
  const keyboard = reactive({ covers: 0, takes: 0 })
  const view = window.visualViewport
  let page = { width: innerWidth, height: innerHeight }

  const measure = () => {
    if (innerWidth !== page.width || innerHeight > page.height) page = { width: innerWidth, height: innerHeight }
    keyboard.covers = withoutBars(view ? innerHeight - view.height - view.offsetTop : 0)
    keyboard.takes = withoutBars(page.height - innerHeight)
  }
  const targets = [window, ...view ? [view] : []]
  onMounted(() => {
    for (const target of targets) for (const change of ['resize', 'scroll']) target.addEventListener(change, measure)
    measure()
  })
  onUnmounted(() => {
    for (const target of targets) for (const change of ['resize', 'scroll']) target.removeEventListener(change, measure)
  })
  return keyboard
}

/** What little the browser's own bars take is no keyboard. */
const withoutBars = (height: number) => height > 60 ? Math.round(height) : 0

import { onMounted, onUnmounted, reactive } from 'vue'

/**
 * The height of the phone's keyboard in pixels: `covers` is the part that lies over the page, `takes` the part by
 * which the page became shorter. Phones differ in this.
 */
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

/** Ignores small heights, which come from the browser's own bars. */
const withoutBars = (height: number) => height > 60 ? Math.round(height) : 0

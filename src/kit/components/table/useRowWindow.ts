import { computed, nextTick, onMounted, onUnmounted, shallowRef, watch, type Ref } from 'vue'

const around = 6

/**
 * Which rows of a long list need to be drawn: those in view and a few around them.
 * Heights are guessed until a row has been drawn once.
 */
export function useRowWindow<Row extends object>(rows: () => readonly Row[], scroller: Ref<HTMLElement | undefined>, body: Ref<HTMLElement | undefined>, guess: number) {
  const heights = new WeakMap<Row, number>()
  const learnt = shallowRef(0)
  const view = shallowRef({ top: 0, bottom: 1200 })

  const tops = computed(() => {
    void learnt.value
    let top = 0
    return [0, ...rows().map(row => top += heights.get(row) ?? guess)]
  })

  /** The row at this distance from the list's start. */
  function rowAt(distance: number) {
    let low = 0
    let high = tops.value.length - 1
    while (low < high) {
      const middle = (low + high + 1) >> 1
      if (tops.value[middle]! <= distance) low = middle
      else high = middle - 1
    }
    return low
  }

  const first = computed(() => Math.max(0, rowAt(view.value.top) - around))
  const end = computed(() => Math.min(rows().length, rowAt(view.value.bottom) + 1 + around))
  const drawn = computed(() => rows().slice(first.value, end.value))
  const before = computed(() => tops.value[first.value]!)
  const after = computed(() => tops.value[rows().length]! - tops.value[end.value]!)

  function look() {
    const { scrollTop, clientHeight } = scroller.value!
    view.value = { top: scrollTop, bottom: scrollTop + clientHeight }
  }

  function learn() {
    let news = false
    const elements = body.value?.children ?? []
    drawn.value.forEach((row, place) => {
      const height = (elements[place] as HTMLElement | undefined)?.offsetHeight
      if (!height || heights.get(row) === height) return
      heights.set(row, height)
      news = true
    })
    if (news) learnt.value++
  }

  let resized: ResizeObserver | undefined
  onMounted(() => {
    scroller.value!.addEventListener('scroll', look, { passive: true })
    resized = new ResizeObserver(look)
    resized.observe(scroller.value!)
    void nextTick(learn)
  })
  onUnmounted(() => resized?.disconnect())
  watch(drawn, learn, { flush: 'post' })

  return { first, drawn, before, after }
}

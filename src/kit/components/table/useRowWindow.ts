import { computed, nextTick, onMounted, onUnmounted, shallowRef, watch, type Ref } from 'vue'

/** Rows drawn beyond the edges. There are many where a flung list goes: it moves on while the next ones are made ready. */
const spare = { ahead: 16, behind: 4 }

/** As `--tap` in src/theme/tokens.css: no row is lower. */
const leastHeight = 44

/**
 * Which rows of a long list need to be drawn: those in view and a few around them.
 * A row that was never drawn is taken to be as high as what stood in its place before the list was renewed, else as the first one.
 */
export function useRowWindow<Row extends object>(
  rows: () => readonly Row[],
  scroller: Ref<HTMLElement | undefined>,
  body: Ref<HTMLElement | undefined>,
) {
  const heights = new WeakMap<Row, number>()
  const usual = shallowRef(leastHeight)
  const learnt = shallowRef(0)
  const view = shallowRef({ left: 0, top: 0, height: 1000, room: Infinity, isWider: false, isRising: false })

  const known = computed<(number | undefined)[]>(before => {
    void learnt.value
    return rows().map((row, place) => heights.get(row) ?? before?.[place])
  })
  /** How far each row stands from the list's start, and at last how long the list is. */
  const tops = computed(() => {
    let top = 0
    return [0, ...known.value.map(height => top += height ?? usual.value)]
  })

  const first = computed(() => {
    let [low, high] = [0, rows().length]
    while (low < high) {
      const middle = (low + high + 1) >> 1
      if (tops.value[middle]! <= view.value.top) low = middle
      else high = middle - 1
    }
    return Math.max(0, low - (view.value.isRising ? spare.ahead : spare.behind))
  })
  /** Always as many, so that an element that leaves at one end serves again at the other. */
  const count = computed(() => Math.ceil(view.value.height / leastHeight) + spare.ahead + spare.behind)
  const end = computed(() => Math.min(rows().length, first.value + count.value))
  const drawn = computed(() => rows().slice(first.value, end.value))
  const before = computed(() => tops.value[first.value]!)
  const after = computed(() => tops.value[rows().length]! - tops.value[end.value]!)

  function look() {
    const { scrollLeft, scrollTop, scrollWidth, clientWidth, clientHeight } = scroller.value!
    const { top, isRising } = view.value
    view.value = {
      left: scrollLeft, top: scrollTop, height: clientHeight, room: clientWidth / letter,
      isWider: scrollWidth - scrollLeft - clientWidth > 1,
      isRising: scrollTop === top ? isRising : scrollTop < top,
    }
  }

  function learn() {
    const elements = body.value?.children ?? []
    const isFirst = learnt.value === 0
    let news = false
    drawn.value.forEach((row, place) => {
      if (heights.has(row)) return
      const height = elements[place]?.getBoundingClientRect().height
      if (!height) return
      heights.set(row, height)
      if (isFirst && place === 0) usual.value = height
      news ||= height !== (known.value[first.value + place] ?? usual.value)
    })
    if (news || isFirst) learnt.value++
  }

  let letter = 1
  const resized = new ResizeObserver(() => {
    letter = parseFloat(getComputedStyle(scroller.value!).fontSize)
    look()
  })
  onMounted(() => {
    resized.observe(scroller.value!)
    resized.observe(body.value!)
    void nextTick(learn)
  })
  onUnmounted(() => resized.disconnect())
  watch(drawn, learn, { flush: 'post' })

  return {
    drawn, before, after, look,
    topOf: (place: number) => tops.value[place]!,
    rowsAbove: first,
    elementOf: (place: number) => (first.value + place) % count.value,
    /** The width in view, in ems. */
    room: computed(() => view.value.room),
    isAside: computed(() => view.value.left > 0),
    /** There is more to the side. */
    isWider: computed(() => view.value.isWider),
  }
}

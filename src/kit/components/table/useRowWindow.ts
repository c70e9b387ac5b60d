import { computed, nextTick, onMounted, onUnmounted, shallowRef, watch, type Ref } from 'vue'

/**
 * The number of rows drawn outside the visible area. More are drawn in the scroll direction, since scrolling goes on
 * while new rows are drawn.
 */
const extraRows = { ahead: 16, behind: 4 }

/** The minimum height of a row: `--tap` in src/theme/tokens.css. */
const minimumHeight = 44

/**
 * Returns the maximum height of a head that stays in view while the table scrolls: that of three lines in large letters,
 * but no more than 40 % of the table.
 */
const highestFixedHead = (tableHeight: number) => Math.min(154, 0.4 * tableHeight)

/**
 * Finds the rows of a long list that have to be drawn: the visible ones and some around them.
 * A row that was never drawn is assumed to be as high as the former row in its place, or else as the first row.
 */
export function useRowWindow<Row extends object>(
  rows: () => readonly Row[],
  scroller: Ref<HTMLElement | undefined>,
  head: Ref<HTMLElement | undefined>,
  body: Ref<HTMLElement | undefined>,
) {
  const heights = new WeakMap<Row, number>()
  const defaultHeight = shallowRef(minimumHeight)
  const measurements = shallowRef(0)
  const fontSize = shallowRef(14)
  /** The height of a head that scrolls away with the rows. 0 if the head stays in view. */
  const scrolledHead = shallowRef(0)
  const view = shallowRef({ left: 0, top: 0, height: 1000, width: Infinity, hasMoreColumns: false, isScrollingUp: false })

  const knownHeights = computed<(number | undefined)[]>(before => {
    void measurements.value
    return rows().map((row, place) => heights.get(row) ?? before?.[place])
  })
  /** The distance of each row from the start of the list, followed by the height of the list. */
  const tops = computed(() => {
    let top = 0
    return [0, ...knownHeights.value.map(height => top += height ?? defaultHeight.value)]
  })

  const first = computed(() => {
    let [low, high] = [0, rows().length]
    while (low < high) {
      const middle = (low + high + 1) >> 1
      if (tops.value[middle]! <= view.value.top) low = middle
      else high = middle - 1
    }
    return Math.max(0, low - (view.value.isScrollingUp ? extraRows.ahead : extraRows.behind))
  })
  /** The number of drawn rows. It stays constant, so that elements that leave at one end are reused at the other. */
  const count = computed(() => Math.ceil(view.value.height / minimumHeight) + extraRows.ahead + extraRows.behind)
  const end = computed(() => Math.min(rows().length, first.value + count.value))
  const drawn = computed(() => rows().slice(first.value, end.value))
  const before = computed(() => tops.value[first.value]!)
  const after = computed(() => tops.value[rows().length]! - tops.value[end.value]!)

  function look() {
    if (!scroller.value) return // A scroll event can still arrive after the table has been removed.
    const { scrollLeft, scrollTop, scrollWidth, clientWidth, clientHeight } = scroller.value
    const headHeight = head.value!.clientHeight
    scrolledHead.value = headHeight > highestFixedHead(clientHeight) ? headHeight : 0
    const last = view.value
    const top = scrollTop - scrolledHead.value
    view.value = {
      left: scrollLeft, top, height: clientHeight, width: clientWidth,
      hasMoreColumns: scrollWidth - scrollLeft - clientWidth > 1,
      isScrollingUp: top === last.top ? last.isScrollingUp : top < last.top,
    }
  }

  function measureRows() {
    const elements = body.value?.children ?? []
    const isFirst = measurements.value === 0
    let hasNewHeight = false
    drawn.value.forEach((row, place) => {
      if (heights.has(row)) return
      const height = elements[place]?.getBoundingClientRect().height
      if (!height) return
      heights.set(row, height)
      if (isFirst && place === 0) defaultHeight.value = height
      hasNewHeight ||= height !== (knownHeights.value[first.value + place] ?? defaultHeight.value)
    })
    if (hasNewHeight || isFirst) measurements.value++
  }

  function onResize() {
    fontSize.value = parseFloat(getComputedStyle(scroller.value!).fontSize)
    look()
  }
  const resizeObserver = new ResizeObserver(onResize)
  onMounted(() => {
    onResize() // Rows are measured after this, so their columns need their final widths.
    resizeObserver.observe(scroller.value!)
    resizeObserver.observe(head.value!)
    resizeObserver.observe(body.value!)
    void nextTick(measureRows)
  })
  onUnmounted(() => resizeObserver.disconnect())
  watch(drawn, measureRows, { flush: 'post' })

  return {
    drawn, before, after, look,
    /** The scroll position at which a row is the first one in view. */
    topOf: (place: number) => tops.value[place]! + scrolledHead.value,
    isHeadHigh: computed(() => scrolledHead.value > 0),
    rowsAbove: first,
    getElementKey: (place: number) => (first.value + place) % count.value,
    /** The visible width of the table in pixels. */
    width: computed(() => view.value.width),
    /** The size of the letters as drawn. Phones can enlarge letters without enlarging an em. */
    fontSize,
    isScrolledSideways: computed(() => view.value.left > 0),
    /** Whether columns are out of view at the end. */
    hasMoreColumns: computed(() => view.value.hasMoreColumns),
  }
}

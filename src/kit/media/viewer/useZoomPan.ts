import { computed, shallowRef } from 'vue'
import type { Point, Size } from '../shapes'
import { holdInRoom, isZoomed, pinch, settle, wholeView, type Pinch } from './zoom'

/** Zoom and pan of a centered picture with one or two fingers. */
export function useZoomPan({ picture, room, mostScale }: { picture: () => Size, room: () => Size, mostScale: number }) {
  const view = shallowRef(wholeView)
  const held = shallowRef(false)

  const fromMiddle = ({ x, y }: Point): Point => ({ x: x - room().width / 2, y: y - room().height / 2 })

  return {
    view,
    zoomed: computed(() => isZoomed(view.value)),
    style: computed(() => ({
      transform: `translate(${view.value.x}px, ${view.value.y}px) scale(${view.value.scale})`,
      // During a gesture the picture is a graphics layer, which moves without delay. At rest it is drawn sharply.
      ...held.value ? { willChange: 'transform' } : { transition: 'transform .16s ease-out' },
    })),

    pinch({ ratio, from, to }: Pinch) {
      held.value = true
      const next = pinch(view.value, { ratio, from: fromMiddle(from), to: fromMiddle(to) }, mostScale)
      view.value = holdInRoom(next, picture(), room())
    },
    pan(by: Point) {
      if (!isZoomed(view.value)) return
      held.value = true
      view.value = holdInRoom({ ...view.value, x: view.value.x + by.x, y: view.value.y + by.y }, picture(), room())
    },
    rest() {
      held.value = false
      view.value = settle(view.value, picture(), room())
    },
    reset() {
      held.value = false
      view.value = wholeView
    },
  }
}

import type { Point } from './shapes'
import type { Pinch } from './viewer/zoom'

/** Callbacks for touches and the mouse. Points are relative to the upper left corner of the element. */
interface Gestures {
  press?: (at: Point) => void
  /**
   * Called while one finger moves. `by` is the distance since the last call, `through` the points that the finger has
   * passed since then.
   */
  drag?: (by: Point, through: Point[]) => void
  pinch?: (pinch: Pinch) => void
  /** Called when the last finger lifts. */
  release?: (tapped: boolean) => void
}

const tapReach = 8

/** Returns the event listeners for an element. Its style needs `touch-action: none`. */
export function useGestures({ press, drag, pinch, release }: Gestures) {
  const fingers = new Map<number, Point>()
  let corner: Point = { x: 0, y: 0 }
  let pressedAt: Point | undefined

  const pointOf = (event: PointerEvent): Point => ({ x: event.clientX - corner.x, y: event.clientY - corner.y })

  function lift(event: PointerEvent) {
    if (!fingers.delete(event.pointerId) || fingers.size > 0) return
    release?.(event.type === 'pointerup' && pressedAt !== undefined)
  }

  return {
    onPointerdown(event: PointerEvent) {
      if (event.button !== 0 || fingers.size === 2) return
      const surface = event.currentTarget as HTMLElement
      surface.setPointerCapture(event.pointerId)
      const { left, top } = surface.getBoundingClientRect()
      corner = { x: left, y: top }

      const at = pointOf(event)
      fingers.set(event.pointerId, at)
      pressedAt = fingers.size === 1 ? at : undefined
      if (pressedAt) press?.(at)
    },

    onPointermove(event: PointerEvent) {
      const before = fingers.get(event.pointerId)
      if (!before) return
      const now = pointOf(event)
      fingers.set(event.pointerId, now)
      if (pressedAt && distance(pressedAt, now) > tapReach) pressedAt = undefined

      const other = [...fingers].find(([id]) => id !== event.pointerId)?.[1]
      if (other) {
        pinch?.({
          ratio: distance(now, other) / Math.max(distance(before, other), 1),
          from: middle(before, other),
          to: middle(now, other),
        })
      } else {
        const between = event.getCoalescedEvents?.().map(pointOf) ?? []
        drag?.({ x: now.x - before.x, y: now.y - before.y }, between.length ? between : [now])
      }
    },

    onPointerup: lift,
    onPointercancel: lift,
  }
}

const distance = (a: Point, b: Point) => Math.hypot(a.x - b.x, a.y - b.y)
const middle = (a: Point, b: Point): Point => ({ x: (a.x + b.x) / 2, y: (a.y + b.y) / 2 })

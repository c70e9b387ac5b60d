import { clamp, type Point, type Size } from '../shapes'

/** The zoom of a picture, and the distance of its centre from the middle of the available space. */
export interface View { scale: number, x: number, y: number }

/**
 * A movement of two fingers. `ratio` tells how much their distance has grown, `from` and `to` how the point between
 * them has moved.
 */
export interface Pinch { ratio: number, from: Point, to: Point }

export const wholeView: View = { scale: 1, x: 0, y: 0 }

const leastWhilePinching = 0.9

export const isZoomed = (view: View) => view.scale > 1.01

export function pinch(view: View, { ratio, from, to }: Pinch, mostScale: number): View {
  const scale = clamp(view.scale * ratio, leastWhilePinching, mostScale)
  const growth = scale / view.scale
  return { scale, x: to.x - (from.x - view.x) * growth, y: to.y - (from.y - view.y) * growth }
}

/** Limits the view so that the picture can't be moved away from the edges of the space. */
export function holdInRoom(view: View, picture: Size, room: Size): View {
  const overhang = (length: number, space: number) => Math.max(0, (length * view.scale - space) / 2)
  const x = overhang(picture.width, room.width)
  const y = overhang(picture.height, room.height)
  return { scale: view.scale, x: clamp(view.x, -x, x), y: clamp(view.y, -y, y) }
}

/** Returns the view after the fingers have lifted. A picture that is enlarged by at most 5 % returns to its initial size. */
export const settle = (view: View, picture: Size, room: Size): View =>
  view.scale <= 1.05 ? wholeView : holdInRoom(view, picture, room)

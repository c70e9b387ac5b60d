import { clamp, type Point, type Size } from '../shapes'

/** How a picture is looked at: its zoom, and how far its centre lies from the middle of the room. */
export interface View { scale: number, x: number, y: number }

/** Two fingers went `ratio` times as far apart, their middle from one point to another (from the room's middle). */
export interface Pinch { ratio: number, from: Point, to: Point }

export const wholeView: View = { scale: 1, x: 0, y: 0 }

const leastWhilePinching = 0.9

export const isZoomed = (view: View) => view.scale > 1.01

export function pinch(view: View, { ratio, from, to }: Pinch, mostScale: number): View {
  const scale = clamp(view.scale * ratio, leastWhilePinching, mostScale)
  const growth = scale / view.scale
  return { scale, x: to.x - (from.x - view.x) * growth, y: to.y - (from.y - view.y) * growth }
}

/** Moves the view only as far as the picture hangs over the room. */
export function holdInRoom(view: View, picture: Size, room: Size): View {
  const overhang = (length: number, space: number) => Math.max(0, (length * view.scale - space) / 2)
  const x = overhang(picture.width, room.width)
  const y = overhang(picture.height, room.height)
  return { scale: view.scale, x: clamp(view.x, -x, x), y: clamp(view.y, -y, y) }
}

/** Where the picture comes to rest when the fingers leave it. */
export const settle = (view: View, picture: Size, room: Size): View =>
  view.scale <= 1.05 ? wholeView : holdInRoom(view, picture, room)

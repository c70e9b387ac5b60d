import type { Cut } from '../cropper/geometry'
import type { Point, Size } from '../shapes'

/** The matrix of a canvas or CSS transform: (x, y) becomes (ax + cy + e, bx + dy + f). */
export type Matrix = readonly [a: number, b: number, c: number, d: number, e: number, f: number]

/** The cropped area of a photo. `placing` maps points of the photo to points of this area. */
interface Sheet extends Size { placing: Matrix }

/** A line drawn by the user, in the photo's pixels. A line without a colour erases the marks below it. */
export interface Stroke { points: readonly Point[], width: number, color?: string }

/** All edits of a photo. The photo itself isn't changed until the user confirms them. */
export interface Sketch {
  sheet: Sheet
  strokes: readonly Stroke[]
  /** The colour behind a transparent picture. Default: `backdrop`. */
  background?: string
  /** The radius of the corners in pixels of the result. */
  radius?: number
}

export const wholeSheet = ({ width, height }: Size): Sheet => ({ width, height, placing: [1, 0, 0, 1, 0, 0] })

export function cutSheet(sheet: Sheet, { turns, x, y, width, height }: Cut): Sheet {
  const turned: Matrix[] = [
    [1, 0, 0, 1, 0, 0],
    [0, 1, -1, 0, sheet.height, 0],
    [-1, 0, 0, -1, sheet.width, sheet.height],
    [0, -1, 1, 0, 0, sheet.width],
  ]
  const [a, b, c, d, e, f] = turned[turns]!
  return { width, height, placing: after(sheet.placing, [a, b, c, d, e - x, f - y]) }
}

const after = ([a, b, c, d, e, f]: Matrix, [A, B, C, D, E, F]: Matrix): Matrix => [
  A * a + C * b, B * a + D * b,
  A * c + C * d, B * c + D * d,
  A * e + C * f + E, B * e + D * f + F,
]

/**
 * Maps a point of the cropped area to the photo. The formula is only correct for a `placing` that rotates and moves,
 * but doesn't scale.
 */
export function onPhoto({ placing: [a, b, c, d, e, f] }: Sheet, { x, y }: Point): Point {
  return { x: a * (x - e) + b * (y - f), y: c * (x - e) + d * (y - f) }
}

import type { Cut } from '../cropper/geometry'
import type { Point, Size } from '../shapes'

/** As a canvas and a style take it: (x, y) becomes (ax + cy + e, bx + dy + f). */
export type Matrix = readonly [a: number, b: number, c: number, d: number, e: number, f: number]

/** The part of a photo that is kept, and where the photo's own pixels lie on it. */
interface Sheet extends Size { placing: Matrix }

/** One line of a finger, in the photo's own pixels. A line without colour wipes what is drawn under it. */
export interface Stroke { points: readonly Point[], width: number, color?: string }

/** All that was done to a photo. The photo itself stays untouched until the end. */
export interface Sketch {
  sheet: Sheet
  strokes: readonly Stroke[]
  /** Behind a transparent picture, in place of a grey on which every mark shows. */
  background?: string
  /** Of the corners, in pixels of the result. */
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

/** Where a point of the sheet lies on the photo. Placings only turn and shift, which makes the way back this short. */
export function onPhoto({ placing: [a, b, c, d, e, f] }: Sheet, { x, y }: Point): Point {
  return { x: a * (x - e) + b * (y - f), y: c * (x - e) + d * (y - f) }
}

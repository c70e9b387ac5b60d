/*
 * Checks the arithmetic of zooming without a screen: a pinch gives a view, which is then settled
 * or held within the room. Offsets count from the middle of the room.
 */
import { expect, it } from 'vitest'
import { holdInRoom, pinch, settle, wholeView, type View } from '../viewer/zoom'

const room = { width: 400, height: 800 }
const picture = { width: 400, height: 300 }
const middle = { x: 0, y: 0 }

it('the content below the fingers stays there during a zoom', () => {
  // The scale becomes 3, and the offsets 70 - (50 - 20) * 2 = 10 and 30 - (40 + 10) * 2 = -70.
  // Both before and after, the finger is then over x = 20 of the unscaled picture.
  const view = pinch({ scale: 1.5, x: 20, y: -10 }, { ratio: 2, from: { x: 50, y: 40 }, to: { x: 70, y: 30 } }, 4)
  const underFinger = (finger: number, offset: number, scale: number) => (finger - offset) / scale
  expect(underFinger(70, view.x, view.scale)).toBeCloseTo(underFinger(50, 20, 1.5))
  expect(underFinger(30, view.y, view.scale)).toBeCloseTo(underFinger(40, -10, 1.5))
})

it.each([
  ['stops at the maximum', 9, 4, 4],
  ['goes slightly below the whole picture, and springs back', 0.5, 0.9, 1],
  ['springs back from just above the whole picture', 1.03, 1.03, 1],
  ['stays where the fingers left it', 3.2, 3.2, 3.2],
])('the zoom %s', (_, ratio, whilePinching, atRest) => {
  const view = pinch(wholeView, { ratio, from: middle, to: middle }, 4)
  expect(view.scale).toBeCloseTo(whilePinching)
  expect(settle(view, picture, room).scale).toBeCloseTo(atRest)
})

// At scale 2 the picture is 800 wide and may move (800 - 400) / 2 = 200. Its height of 600 still
// fits into 800, so y returns to 0.
it.each<[string, View, View]>([
  ['as far as it extends beyond the screen', { scale: 2, x: 500, y: 10 }, { scale: 2, x: 200, y: 0 }],
  ['in both directions if it extends beyond the screen in both', { scale: 4, x: -900, y: -900 }, { scale: 4, x: -600, y: -200 }],
])('a zoomed picture moves %s', (_, view, held) => {
  expect(holdInRoom(view, picture, room)).toEqual(held)
})

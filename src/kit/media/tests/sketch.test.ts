/*
 * Checks that points on a turned and cropped picture lead back to the right place on the photo,
 * and that the editor's history is limited.
 */
import { expect, it } from 'vitest'
import { useHistory } from '../editor/history'
import { cutSheet, onPhoto, wholeSheet } from '../editor/sketch'

const whole = wholeSheet({ width: 400, height: 300 })

// The crop moves (10, 20) to (110, 70) on the turned picture. After one clockwise turn of the 400
// by 300 photo, that is x = 70 and y = 300 - 110 = 190.
it.each([
  [0, { x: 110, y: 70 }],
  [1, { x: 70, y: 190 }],
  [2, { x: 290, y: 230 }],
  [3, { x: 330, y: 110 }],
])('a point of a picture turned %i times is found on its photo', (turns, point) => {
  expect(onPhoto(cutSheet(whole, { turns, x: 100, y: 50, width: 150, height: 150 }), { x: 10, y: 20 })).toEqual(point)
})

it('a point is found through two crops', () => {
  const first = cutSheet(whole, { turns: 1, x: 20, y: 10, width: 200, height: 300 })
  const second = cutSheet(first, { turns: 3, x: 30, y: 40, width: 100, height: 90 })
  expect(onPhoto(second, { x: 5, y: 6 })).toEqual(onPhoto(first, { x: 200 - 46, y: 35 }))
})

it('undo goes back twenty steps at most, and redo works until the next change', () => {
  const { current, canUndo, canRedo, add, undo, redo } = useHistory(0)
  expect([canUndo.value, canRedo.value]).toEqual([false, false])
  for (let step = 1; step <= 25; step++) add(step)

  let steps = 0
  for (; canUndo.value; steps++) undo()
  // Of the states 0 to 25 the last twenty remain, so 19 undos lead from 25 to 6.
  expect([current.value, steps]).toEqual([6, 19])

  redo()
  add(99)
  expect([current.value, canRedo.value]).toEqual([99, false])
})

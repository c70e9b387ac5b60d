/*
 * Checks the cropper's arithmetic without a browser, with a 4000 x 3000 photo in a 400 x 700 view.
 * The cases share the crop `start`, so the tested functions must return new crops and leave their
 * argument as it is. `selectedCut` gives the selection in photo pixels, which makes crops
 * comparable whatever their place on the screen.
 */
import { describe, expect, it } from 'vitest'
import {
  coverFrame, dragGrip, enlargeSelection, gripAt, movePicture, moveToRoom, selectedCut, startCrop, turnCrop, zoomOf, zoomPicture, type Crop,
} from '../cropper/geometry'
import type { Rect } from '../shapes'

const room = { width: 400, height: 700 }
const photo = { width: 4000, height: 3000 }
const start = startCrop(room, photo)

const rect = (left: number, top: number, width: number, height: number): Rect => ({ left, top, width, height })
/**
 * A precision of 1 allows each side to differ by less than 0.05.
 */
const near = (shape: Rect) => Object.fromEntries(Object.entries(shape).map(([side, length]) => [side, expect.closeTo(length, 1)]))
const framed = (frame: Rect): Crop => ({ ...start, frame })

describe('the selection of a picture', () => {
  it('begins with the whole picture, centred in the view', () => {
    // With margins of 40 the width of 320 decides: the scale is 0.08, the height 240 and the top
    // (700 - 240) / 2 = 230.
    expect(start.picture).toEqual(near(rect(40, 230, 320, 240)))
    expect(start.frame).toEqual(start.picture)
    expect(selectedCut(start)).toEqual({ turns: 0, x: 0, y: 0, width: 4000, height: 3000 })
  })

  it('stays when the phone is rotated', () => {
    const corner = framed(rect(40, 230, 160, 120))
    const turned = moveToRoom(corner, { width: 700, height: 400 })
    expect(selectedCut(turned)).toEqual(selectedCut(corner))
    // The height decides now: 400 - 80 = 320 enlarges the 160 x 120 frame by 2.667 to a width of
    // 426.67.
    expect(turned.frame).toEqual(near(rect(136.67, 40, 426.67, 320)))
  })

  it('is reset with each quarter turn', () => {
    const turned = turnCrop(start, 1)
    expect(turned.picture).toEqual(near(rect(40, 136.67, 320, 426.67)))
    expect(selectedCut(turned)).toEqual({ turns: 1, x: 0, y: 0, width: 3000, height: 4000 })
    expect(selectedCut(turnCrop(start, -1)).turns).toBe(3)
    expect(selectedCut([1, 2, 3, 4].reduce(crop => turnCrop(crop, -1), start))).toEqual(selectedCut(start))
  })

  it.each([
    ['from just inside a corner', { x: 60, y: 250 }, { x: -1, y: -1 }],
    ['by an edge', { x: 100, y: 232 }, { x: 0, y: -1 }],
    ['from slightly outside an edge', { x: 385, y: 350 }, { x: 1, y: 0 }],
    ['by its middle', { x: 200, y: 350 }, undefined],
    ['from far outside, without effect', { x: 200, y: 100 }, undefined],
  ])('can be dragged %s', (_, finger, grip) => {
    expect(gripAt(start, finger)).toEqual(grip)
  })

  it.each([
    ['follows the finger', start, { x: -1, y: 0 }, { x: 50, y: 9 }, rect(90, 230, 270, 240)],
    ['never gets too small to grasp', start, { x: -1, y: 0 }, { x: 300, y: 0 }, rect(240, 230, 120, 240)],
    [
      'stops at the edge of the picture, and slides along it',
      framed(rect(100, 300, 200, 150)),
      { x: -1, y: -1 },
      { x: -90, y: -20 },
      rect(40, 280, 260, 170),
    ],
    [
      'never leaves the screen',
      zoomPicture(framed(rect(100, 300, 200, 150)), 3, { x: 200, y: 350 }),
      { x: 1, y: 0 },
      { x: 150, y: 0 },
      rect(100, 300, 300, 150),
    ],
  ] as const)('%s', (_, crop, grip, by, frame) => {
    expect(dragGrip(crop, grip, by).frame).toEqual(near(frame))
  })

  it('is centred and enlarged with its content, up to the maximum zoom', () => {
    const small = enlargeSelection(framed(rect(40, 230, 160, 140)))
    expect(small.frame).toEqual(near(rect(40, 210, 320, 280)))
    expect(zoomOf(small)).toBeCloseTo(2)
    expect(selectedCut(small)).toEqual(selectedCut(framed(rect(40, 230, 160, 140))))

    const atLimit = enlargeSelection({ ...zoomPicture(start, 2.5, { x: 200, y: 350 }), frame: rect(100, 300, 160, 140) })
    // From zoom 2.5 to the limit of 3 is a factor of 1.2, so 160 x 140 becomes 192 x 168.
    expect(atLimit.frame).toEqual(near(rect(104, 266, 192, 168)))
    expect(enlargeSelection(atLimit).frame).toEqual(near(atLimit.frame))
  })
})

describe('the picture below the selection', () => {
  const finger = { x: 100, y: 300 }

  it('is zoomed by the fingers, from covering the selection up to three times that size', () => {
    const zoomed = zoomPicture(start, 1.5, finger)
    // The point below the finger stays: the left side moves from 40 to 100 - 60 * 1.5 = 10.
    expect(zoomed.picture).toEqual(near(rect(10, 195, 480, 360)))
    expect(zoomOf(zoomPicture(start, 9, finger))).toBeCloseTo(3)
    expect(zoomOf(zoomPicture(zoomed, 0.2, finger))).toBeCloseTo(1)
    // The second argument is the zoom to reach, not a factor. Here 1 is too little, since the
    // picture would be 240 high below a frame of 280.
    expect(zoomOf(zoomPicture(enlargeSelection(framed(rect(40, 230, 160, 140))), 1, finger))).toBeCloseTo(280 / 240)
  })

  it('slides back if it no longer covers the selection', () => {
    const away = movePicture(zoomPicture(start, 1.5, finger), { x: 200, y: -20 })
    // Only the left side, at 210, has to return to the frame's 40. The top of 175 still covers it.
    expect(coverFrame(away).picture).toEqual(near(rect(40, 175, 480, 360)))
  })
})

import { across, centred, clamp, fit, type Point, type Rect, type Size } from '../shapes'

/** A picture and the frame that selects a part of it, in pixels of the screen. */
export interface Crop {
  room: Size
  /** The size of the rotated picture in its own pixels. */
  pixels: Size
  /** The number of clockwise quarter turns. */
  turns: number
  picture: Rect
  frame: Rect
  limits: Limits
}

/** The limits of zoom and frame size. */
export interface Limits {
  minScale: number
  maxScale: number
  areaScale: number
  /** The size of the square around a corner in which it can be dragged; 0 if the frame can't be resized. */
  hitArea: number
}

export const usualLimits: Limits = { minScale: 1, maxScale: 3, areaScale: 0.3, hitArea: 50 }

/** The selected part of a rotated picture, in the picture's own pixels. */
export interface Cut extends Size { turns: number, x: number, y: number }

/** The edges that are being dragged: -1 left or top, 1 right or bottom, 0 none. */
export interface Grip { x: -1 | 0 | 1, y: -1 | 0 | 1 }

const shareOfRoom = 0.8
const leastSide = ({ room, limits }: Crop) => Math.max(120, limits.areaScale * Math.min(room.width, room.height))

const fitBox = (room: Size): Size => ({ width: room.width * shareOfRoom, height: room.height * shareOfRoom })

/** Selects the whole picture. If the minimum zoom makes the picture larger than the frame, only its middle is selected. */
export function startCrop(room: Size, pixels: Size, turns = 0, limits = usualLimits): Crop {
  const picture = centred(fit(pixels, fitBox(room)), room)
  return zoomPicture({ room, pixels, turns, picture, frame: picture, limits }, limits.minScale, { x: room.width / 2, y: room.height / 2 })
}

/** Keeps the selection when the available space changes, such as after the phone was rotated. */
export function moveToRoom(crop: Crop, room: Size): Crop {
  const moved = startCrop(room, crop.pixels, crop.turns, crop.limits)
  const growth = moved.picture.width / crop.picture.width
  return enlargeSelection({
    ...moved,
    frame: {
      left: moved.picture.left + (crop.frame.left - crop.picture.left) * growth,
      top: moved.picture.top + (crop.frame.top - crop.picture.top) * growth,
      width: crop.frame.width * growth,
      height: crop.frame.height * growth,
    },
  })
}

export const turnCrop = (crop: Crop, turns: 1 | -1) => startCrop(crop.room, across(crop.pixels), crop.turns + turns, crop.limits)

export const zoomOf = (crop: Crop) => crop.picture.width / fit(crop.pixels, fitBox(crop.room)).width

export function selectedCut({ pixels, picture, frame, turns }: Crop): Cut {
  const perPixel = picture.width / pixels.width
  const width = clamp(Math.round(frame.width / perPixel), 1, pixels.width)
  const height = clamp(Math.round(frame.height / perPixel), 1, pixels.height)
  return {
    turns: ((turns % 4) + 4) % 4,
    x: clamp(Math.round((frame.left - picture.left) / perPixel), 0, pixels.width - width),
    y: clamp(Math.round((frame.top - picture.top) / perPixel), 0, pixels.height - height),
    width,
    height,
  }
}

/** Returns the corner or edge of the frame at a point. Corners take precedence. */
export function gripAt({ frame, limits: { hitArea } }: Crop, { x, y }: Point): Grip | undefined {
  if (!hitArea) return undefined
  const [corners, edges] = [hitArea / 2, Math.max(20, 0.6 * hitArea)]
  const held = (place: number, from: number, length: number, reach: number) =>
    Math.abs(place - from) <= reach ? -1 : Math.abs(place - from - length) <= reach ? 1 : 0
  const within = (place: number, from: number, length: number) => place > from && place < from + length

  const corner: Grip = { x: held(x, frame.left, frame.width, corners), y: held(y, frame.top, frame.height, corners) }
  if (corner.x && corner.y) return corner

  const edge: Grip = {
    x: within(y, frame.top, frame.height) ? held(x, frame.left, frame.width, edges) : 0,
    y: within(x, frame.left, frame.width) ? held(y, frame.top, frame.height, edges) : 0,
  }
  return edge.x || edge.y ? edge : undefined
}

/** Moves the dragged edges of the frame. They stay within the picture and the screen, and keep a minimum distance. */
export function dragGrip(crop: Crop, grip: Grip, by: Point): Crop {
  const { room, picture, frame } = crop
  const least = leastSide(crop)
  const [left, right] = moveEdge(grip.x, by.x, span(frame.left, frame.width), span(picture.left, picture.width), room.width, least)
  const [top, bottom] = moveEdge(grip.y, by.y, span(frame.top, frame.height), span(picture.top, picture.height), room.height, least)
  return { ...crop, frame: { left, top, width: right - left, height: bottom - top } }
}

type Span = [from: number, to: number]

const span = (from: number, length: number): Span => [from, from + length]

function moveEdge(held: Grip['x'], by: number, [from, to]: Span, picture: Span, room: number, least: number): Span {
  const apart = Math.min(least, to - from)
  if (held < 0) return [clamp(from + by, Math.max(0, picture[0]), to - apart), to]
  if (held > 0) return [from, clamp(to + by, from + apart, Math.min(room, picture[1]))]
  return [from, to]
}

export const movePicture = (crop: Crop, by: Point): Crop =>
  ({ ...crop, picture: { ...crop.picture, left: crop.picture.left + by.x, top: crop.picture.top + by.y } })

/** Zooms the picture around a point. */
export function zoomPicture(crop: Crop, zoom: number, at: Point): Crop {
  const { picture, frame } = crop
  const now = zoomOf(crop)
  const covering = now * Math.max(frame.width / picture.width, frame.height / picture.height)
  const { minScale, maxScale } = crop.limits
  const growth = clamp(zoom, Math.max(minScale, covering), maxScale) / now
  return {
    ...crop,
    picture: {
      left: at.x - (at.x - picture.left) * growth,
      top: at.y - (at.y - picture.top) * growth,
      width: picture.width * growth,
      height: picture.height * growth,
    },
  }
}

/** Moves the picture back so that it fills the frame. */
export function coverFrame(crop: Crop): Crop {
  const { picture, frame } = crop
  return {
    ...crop,
    picture: {
      ...picture,
      left: clamp(picture.left, frame.left + frame.width - picture.width, frame.left),
      top: clamp(picture.top, frame.top + frame.height - picture.height, frame.top),
    },
  }
}

/** Centers the selected part and enlarges it as far as possible. */
export function enlargeSelection(crop: Crop): Crop {
  const { room, picture, frame } = crop
  const growth = Math.min(fit(frame, fitBox(room)).width / frame.width, crop.limits.maxScale / zoomOf(crop))
  const selection = centred({ width: frame.width * growth, height: frame.height * growth }, room)
  return {
    ...crop,
    frame: selection,
    picture: {
      left: selection.left + (picture.left - frame.left) * growth,
      top: selection.top + (picture.top - frame.top) * growth,
      width: picture.width * growth,
      height: picture.height * growth,
    },
  }
}

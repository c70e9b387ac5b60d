/**
 * Plain shapes and stateless arithmetic on them: limiting a number, fitting one size into another
 * and centring it there.
 */
export interface Point { x: number, y: number }
export interface Size { width: number, height: number }
export interface Rect extends Size { left: number, top: number }

export const clamp = (value: number, least: number, most: number) => Math.min(Math.max(value, least), most)

/** Returns the largest size with the proportions of `size` that fits into `room`. */
export function fit(size: Size, room: Size, mostScale = Infinity): Size {
  // The smaller ratio wins: 4000 x 3000 in a room of 320 x 620 gives 0.08, so 320 x 240.
  const scale = Math.min(room.width / size.width, room.height / size.height, mostScale)
  return { width: size.width * scale, height: size.height * scale }
}

export const centred = (size: Size, room: Size): Rect => ({
  left: (room.width - size.width) / 2,
  top: (room.height - size.height) / 2,
  ...size,
})

export const across = ({ width, height }: Size): Size => ({ width: height, height: width })

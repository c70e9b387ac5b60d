/** How a cropper looks, and how far it lets its user go. Lengths in pixels of the screen. */
export interface CropOptions {
  showBorder?: boolean
  /** The lines at the thirds of the frame. */
  showGrid?: boolean
  /** The corners of the frame. Without them it keeps its size. */
  showAngle?: boolean
  /** The smallest side of the frame, as a share of the shorter side of the room. */
  areaScale?: number
  minScale?: number
  maxScale?: number
  /** With `bounce` off: the picture stops where its edge meets the frame. */
  checkRange?: boolean
  /** The picture may leave the frame under the finger, and comes back when that leaves. */
  bounce?: boolean
  /** Offers a turn clockwise, … */
  rotatable?: boolean
  /** … and one the other way round. */
  reverseRotatable?: boolean
  /** Gives the picture a layer of its own on the graphics card. */
  gpu?: boolean
  angleSize?: number
  angleBorderWidth?: number
  /** The side of the square in which a finger grasps a corner. */
  angleHitArea?: number
  zIndex?: number
  /** Of the corners of the result; half the side of a square makes a circle. */
  radius?: number
}

/** A part cut out of a picture. `cropArea` counts in pixels of the picture, as it stood after its turns. */
export interface CropResult {
  /** The address of the new picture, until it is released. */
  tempFilePath: string
  cropArea: { x: number, y: number, width: number, height: number, sourceWidth: number, sourceHeight: number }
}

/** The options of a cropper. Lengths are in pixels of the screen. */
export interface CropOptions {
  showBorder?: boolean
  /** Shows lines at the thirds of the frame. */
  showGrid?: boolean
  /** Shows the corners of the frame, with which it can be resized. */
  showAngle?: boolean
  /** The minimum size of the frame, relative to the shorter side of the available space. */
  areaScale?: number
  minScale?: number
  maxScale?: number
  /** Stops a dragged picture at the edge of the frame. Only applies without `bounce`. */
  checkRange?: boolean
  /** Lets the picture be dragged beyond the frame. It moves back when the finger lifts. */
  bounce?: boolean
  /** Shows a button that rotates clockwise. */
  rotatable?: boolean
  /** Shows a button that rotates counterclockwise. */
  reverseRotatable?: boolean
  /** Uses a separate graphics layer for the picture. */
  gpu?: boolean
  angleSize?: number
  angleBorderWidth?: number
  /** The size of the square around a corner in which it can be dragged. */
  angleHitArea?: number
  zIndex?: number
  /** The radius of the result's corners. Half the width of a square gives a circle. */
  radius?: number
}

/** The cropped picture. `cropArea` is in pixels of the rotated original. */
export interface CropResult {
  /** The object URL of the new picture. It is valid until it is released. */
  tempFilePath: string
  cropArea: { x: number, y: number, width: number, height: number, sourceWidth: number, sourceHeight: number }
}

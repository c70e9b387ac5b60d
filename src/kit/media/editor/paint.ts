import type { Matrix, Sketch, Stroke } from './sketch'

/** The colour behind transparent pictures. Both black and white marks are visible on it. */
export const backdrop = '#808080'

type Paper = CanvasRenderingContext2D | OffscreenCanvasRenderingContext2D

/** Draws a smooth line through the points, starting with the point at index `from`. */
export function drawStroke(paper: Paper, { points, width, color }: Stroke, from = 0) {
  const [first, ...rest] = points.slice(from)
  if (!first) return
  paper.globalCompositeOperation = color ? 'source-over' : 'destination-out'
  paper.strokeStyle = color ?? 'black'
  paper.lineWidth = width
  paper.lineCap = paper.lineJoin = 'round'
  paper.beginPath()
  paper.moveTo(first.x, first.y)
  rest.forEach((point, place) => {
    const next = rest[place + 1]
    if (next) paper.quadraticCurveTo(point.x, point.y, (point.x + next.x) / 2, (point.y + next.y) / 2)
    else paper.lineTo(point.x, point.y)
  })
  paper.stroke()
}

/** Draws the marks. `paper` holds nothing else, so that erasing marks doesn't erase the photo. */
export function drawMarks(paper: Paper, strokes: readonly Stroke[], placing: Matrix) {
  paper.resetTransform()
  paper.clearRect(0, 0, paper.canvas.width, paper.canvas.height)
  paper.setTransform(...placing)
  for (const stroke of strokes) drawStroke(paper, stroke)
}

const bandHeight = 512

/** Draws the edited picture in the photo's full resolution. */
export async function paintPicture(photo: Blob, { sheet, strokes, background = backdrop, radius = 0 }: Sketch): Promise<Blob> {
  const { width, height, placing: [a, b, c, d, e, f] } = sheet
  const picture = newPaper(width, height)
  picture.fillStyle = background
  picture.fillRect(0, 0, width, height)
  if (radius > 0) clipCorners(picture, Math.min(radius, width / 2, height / 2))

  const pixels = await createImageBitmap(photo)
  picture.setTransform(a, b, c, d, e, f)
  picture.drawImage(pixels, 0, 0)
  picture.resetTransform()
  pixels.close()

  // Draws the marks in bands, since a second canvas in full size needs too much memory on cheap phones.
  const band = newPaper(width, Math.min(bandHeight, height))
  for (let top = 0; strokes.length && top < height; top += bandHeight) {
    drawMarks(band, strokes, [a, b, c, d, e, f - top])
    picture.drawImage(band.canvas, 0, top)
  }
  return toJpeg(picture.canvas)
}

/** Keeps the rounded corners free of everything that is drawn afterwards. */
function clipCorners(paper: Paper, radius: number) {
  const { width, height } = paper.canvas
  paper.beginPath()
  paper.moveTo(radius, 0)
  paper.arcTo(width, 0, width, height, radius)
  paper.arcTo(width, height, 0, height, radius)
  paper.arcTo(0, height, 0, 0, radius)
  paper.arcTo(0, 0, width, 0, radius)
  paper.closePath()
  paper.clip()
}

function newPaper(width: number, height: number) {
  const canvas = typeof OffscreenCanvas === 'undefined' ? document.createElement('canvas') : new OffscreenCanvas(width, height)
  Object.assign(canvas, { width, height })
  return canvas.getContext('2d') as Paper
}

function toJpeg(canvas: HTMLCanvasElement | OffscreenCanvas): Promise<Blob> {
  const form = { type: 'image/jpeg', quality: 0.92 }
  if ('convertToBlob' in canvas) return canvas.convertToBlob(form)
  return new Promise((resolve, reject) => {
    canvas.toBlob(blob => blob ? resolve(blob) : reject(new Error('The picture is too large to be drawn')), form.type, form.quality)
  })
}

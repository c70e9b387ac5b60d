/*
 * Hands photo and sketch to a worker that lives for one picture, and paints on the page's own
 * thread where OffscreenCanvas is missing.
 */
import { paintPicture } from './paint'
import PaintWorker from './paint.worker?worker&inline'
import type { Sketch } from './sketch'

/** Draws the edited picture in a worker, so that the page stays responsive. */
export async function finishPicture(photo: Blob, sketch: Sketch): Promise<Blob> {
  if (typeof OffscreenCanvas === 'undefined') return paintPicture(photo, sketch)

  const worker = new PaintWorker()
  try {
    return await new Promise((resolve, reject) => {
      // The worker posts a Blob on success and the error as text on failure.
      worker.onmessage = ({ data }: MessageEvent<Blob | string>) => data instanceof Blob ? resolve(data) : reject(new Error(data))
      worker.onerror = event => reject(new Error(event.message))
      worker.postMessage({ photo, sketch })
    })
  } finally {
    worker.terminate()
  }
}

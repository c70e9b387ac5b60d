/*
 * Answers each message with the painted Blob, or with the error's text.
 */
import { paintPicture } from './paint'
import type { Sketch } from './sketch'

addEventListener('message', async ({ data }: MessageEvent<{ photo: Blob, sketch: Sketch }>) => {
  postMessage(await paintPicture(data.photo, data.sketch).catch(String))
})

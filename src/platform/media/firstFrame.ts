/**
 * Loads a video into an element outside the page and takes a still picture or the duration from
 * it. `readVideo` waits for the metadata, lends the element to a callback and empties it
 * afterwards, also on failure, so callbacks must return finished values and not the element.
 */
export interface FrameOptions { maxWidth?: number, maxHeight?: number, quality?: number, timeout?: number }

/** The first frame of a video as a data URL. */
export function firstFrame(path: string, { maxWidth = 640, maxHeight = 640, quality = 0.8, timeout }: FrameOptions = {}): Promise<string> {
  return readVideo(path, async (video, until) => {
    await until('seeked', () => { video.currentTime = 0.1 })
    const { videoWidth: width, videoHeight: height } = video
    if (!width || !height) throw new Error('The video has no picture')
    // Keeps the proportions and never enlarges: with the default limits 1280 x 720 gets scale 0.5
    // and becomes 640 x 360, while 320 x 240 stays.
    const scale = Math.min(1, maxWidth / width, maxHeight / height)
    const canvas = document.createElement('canvas')
    canvas.width = Math.floor(width * scale)
    canvas.height = Math.floor(height * scale)
    canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height)
    return canvas.toDataURL('image/jpeg', quality)
  }, timeout)
}

/** The duration of a video in seconds. */
export const durationOf = (path: string) => readVideo(path, async ({ duration }) => duration)

type Until = (event: string, start: () => void) => Promise<unknown>

/** Calls `read` once the size and duration of a video are known, and frees its memory afterwards. */
async function readVideo<T>(path: string, read: (video: HTMLVideoElement, until: Until) => Promise<T>, timeout = 10_000): Promise<T> {
  const video = document.createElement('video')
  video.muted = true
  video.playsInline = true
  video.crossOrigin = 'anonymous'
  video.preload = 'metadata'
  // Listens before `start` runs, so that a quick event isn't missed. Each wait has its own time
  // limit, and whatever comes after the first outcome has no effect.
  const until: Until = (event, start) => new Promise((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', () => reject(new Error(`The video can't be read: ${video.error?.message}`)), { once: true })
    setTimeout(() => reject(new Error(`The video gave no ${event}`)), timeout)
    start()
  })
  try {
    await until('loadedmetadata', () => { video.src = path })
    return await read(video, until)
  } finally {
    video.removeAttribute('src')
    video.load()
  }
}

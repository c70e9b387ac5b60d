export interface FrameOptions { maxWidth?: number, maxHeight?: number, quality?: number, timeout?: number }

/** A picture of how a video begins, as a data address. */
export async function firstFrame(
  path: string,
  { maxWidth = 640, maxHeight = 640, quality = 0.8, timeout = 10_000 }: FrameOptions = {},
): Promise<string> {
  const video = document.createElement('video')
  video.muted = true
  video.playsInline = true
  video.crossOrigin = 'anonymous'
  video.preload = 'metadata'
  const until = (event: string, start: () => void) => new Promise<unknown>((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', () => reject(new Error(`The video can't be read: ${video.error?.message}`)), { once: true })
    setTimeout(() => reject(new Error(`The video gave no ${event}`)), timeout)
    start()
  })
  try {
    await until('loadedmetadata', () => { video.src = path })
    await until('seeked', () => { video.currentTime = 0.1 })
    const { videoWidth: width, videoHeight: height } = video
    if (!width || !height) throw new Error('The video has no picture')
    const scale = Math.min(1, maxWidth / width, maxHeight / height)
    const canvas = document.createElement('canvas')
    canvas.width = Math.floor(width * scale)
    canvas.height = Math.floor(height * scale)
    canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height)
    return canvas.toDataURL('image/jpeg', quality)
  } finally {
    video.removeAttribute('src')
    video.load()
  }
}

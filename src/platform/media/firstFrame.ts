const mostSide = 640
const patience = 10_000

/** A picture of how a video begins, as a data address. */
export async function firstFrame(path: string): Promise<string> {
  const video = document.createElement('video')
  video.muted = true
  video.playsInline = true
  video.crossOrigin = 'anonymous'
  video.preload = 'metadata'
  try {
    await until(video, 'loadedmetadata', () => { video.src = path })
    await until(video, 'seeked', () => { video.currentTime = 0.1 })
    return draw(video)
  } finally {
    video.removeAttribute('src')
    video.load()
  }
}

function until(video: HTMLVideoElement, event: string, start: () => void) {
  return new Promise<unknown>((resolve, reject) => {
    video.addEventListener(event, resolve, { once: true })
    video.addEventListener('error', () => reject(new Error(`The video can't be read: ${video.error?.message}`)), { once: true })
    setTimeout(() => reject(new Error(`The video gave no ${event}`)), patience)
    start()
  })
}

function draw(video: HTMLVideoElement) {
  const { videoWidth: width, videoHeight: height } = video
  if (!width || !height) throw new Error('The video has no picture')
  const scale = Math.min(1, mostSide / width, mostSide / height)
  const canvas = document.createElement('canvas')
  canvas.width = Math.floor(width * scale)
  canvas.height = Math.floor(height * scale)
  canvas.getContext('2d')!.drawImage(video, 0, 0, canvas.width, canvas.height)
  return canvas.toDataURL('image/jpeg', 0.8)
}

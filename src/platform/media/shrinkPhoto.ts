const mostPixels = 1920

/**
 * Returns a smaller copy of a photo, which is sent in a quarter of the time. Its longer side has at most 1920 pixels,
 * enough to read a nameplate. Returns the photo itself if it isn't a JPEG, can't be decoded or would hardly get
 * smaller.
 */
export async function shrinkPhoto(photo: File): Promise<File> {
  if (!/^image\/jpe?g$/.test(photo.type)) return photo
  const image = new Image()
  image.src = URL.createObjectURL(photo)
  try {
    await image.decode()
    const { naturalWidth: width, naturalHeight: height } = image
    const scale = Math.min(1, mostPixels / Math.max(width, height))
    const canvas = document.createElement('canvas')
    canvas.width = Math.round(width * scale)
    canvas.height = Math.round(height * scale)
    const paper = canvas.getContext('2d')!
    paper.imageSmoothingQuality = 'high'
    paper.drawImage(image, 0, 0, canvas.width, canvas.height)
    const copy = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg', 0.8))
    return copy && copy.size < 0.8 * photo.size ? new File([copy], photo.name, { type: copy.type }) : photo
  } catch (error) {
    console.warn('[media] A photo is sent in its original size', error)
    return photo
  } finally {
    URL.revokeObjectURL(image.src)
  }
}

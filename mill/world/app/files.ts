import { readdirSync, readFileSync } from 'node:fs'
import { defineEntity } from '../../world'

interface StoredFile {
  id: string
  /** 10 for a picture, 20 for a film, 30 for any other file. */
  type: string
  original: string
  fileName: string
  bytes: Uint8Array
  mime: string
}

export const files = defineEntity(() => new Map(samples.map(file => [file.id, file])))

/**
 * Folder with the photos, films and documents that exist when the simulation begins. The name of a file without its
 * ending is its id.
 */
const sampleFolder = new URL('../../samples/', import.meta.url)
const kinds: Record<string, Pick<StoredFile, 'type' | 'mime'>> = {
  jpg: { type: '10', mime: 'image/jpeg' },
  webm: { type: '20', mime: 'video/webm' },
  pdf: { type: '30', mime: 'application/pdf' },
}

const samples = readdirSync(sampleFolder).map((fileName): StoredFile => {
  const [id, ending] = fileName.split('.') as [string, string]
  const bytes = readFileSync(new URL(fileName, sampleFolder))
  return { id, original: fileName, fileName, bytes, ...kinds[ending]! }
})

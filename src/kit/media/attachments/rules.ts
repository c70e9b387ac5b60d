export type FileKind = 'image' | 'video' | 'pdf' | 'word' | 'excel' | 'other'

const endings: [FileKind, string][] = [
  ['image', 'jpg jpeg png apng gif bmp webp avif svg tiff tif heic heif'],
  ['video', 'mp4 m4v avi mov wmv flv mkv webm mpeg ogg 3gp'],
  ['pdf', 'pdf'],
  ['word', 'doc docx'],
  ['excel', 'xls xlsx'],
]

const FILE_KIND_BY_EXTENSION: Readonly<Partial<Record<string, FileKind>>> =
  Object.fromEntries(endings.flatMap(([kind, list]) => list.split(' ').map(ending => [ending, kind])))

const endingOf = (name: string) => name.slice(name.lastIndexOf('.') + 1).toLowerCase()

export const fileKind = (name = ''): FileKind => FILE_KIND_BY_EXTENSION[endingOf(name)] ?? 'other'

/** MIME types and file endings, such as "image/*,.pdf". */
export type Accept = string | readonly string[]
export type Media = 'image' | 'video' | 'all'

const acceptItems = (accept: Accept = []) =>
  (typeof accept === 'string' ? accept.split(',') : accept).map(item => item.trim()).filter(Boolean)

/** Returns the only kind of media that a field accepts, or "all". */
export function wantedMedia(accept?: Accept): Media {
  const items = acceptItems(accept)
  const only = (family: string) => items.length > 0 && items.every(item => item.startsWith(family))
  return only('image/') ? 'image' : only('video/') ? 'video' : 'all'
}

interface Candidate { name: string, kind: FileKind, mime?: string }

export function isAccepted(file: Candidate, accept?: Accept): boolean {
  const wanted = wantedMedia(accept)
  if (wanted !== 'all') return file.kind === wanted
  const items = acceptItems(accept)
  return items.length === 0 || items.some(item => matches(item, file))
}

const otherNames: Partial<Record<string, string>> = {
  jpeg: 'jpg', 'svg+xml': 'svg', quicktime: 'mov', 'x-ms-wmv': 'wmv', 'x-flv': 'flv', 'x-matroska': 'mkv', '3gpp': '3gp',
}

/**
 * Adds an ending to names without one, since the kind of a stored file is known only by its ending. Albums return
 * photos with names such as "1000012345".
 */
export function nameWithEnding({ name, type }: { name: string, type: string }): string {
  const subtype = type.split('/')[1] ?? ''
  const ending = otherNames[subtype] ?? subtype
  return fileKind(name) === 'other' && fileKind(ending) !== 'other' ? `${name}.${ending}` : name
}

function matches(item: string, { name, kind, mime }: Candidate): boolean {
  const ending = endingOf(name)
  const [family, subtype] = item.split('/')
  if (subtype === undefined) return item.replace(/^\./, '').toLowerCase() === ending
  if (mime) return subtype === '*' ? mime.startsWith(`${family}/`) : mime === item

  // Files from the phone's own camera and album have no MIME type, so their ending decides.
  if (subtype === '*') return kind === family
  if (/wordprocessing|msword/.test(subtype)) return kind === 'word'
  if (/spreadsheet|excel/.test(subtype)) return kind === 'excel'
  return ending === subtype || ending === otherNames[subtype]
}

export const isTooLarge = (bytes: number, mostMegabytes: number) =>
  mostMegabytes > 0 && bytes > mostMegabytes * 1024 * 1024

/**
 * The place from which the user takes a file: the phone shell's own camera or album, or the browser's file chooser
 * for photos or videos.
 */
export type Source = 'camera' | 'album' | 'image' | 'video'

/** Returns the sources between which the user can choose. A single source opens without a menu. */
export function sourcesFor(wanted: Media, shell: { camera: boolean, album: boolean }): Source[] {
  const own = (['camera', 'album'] as const).filter(source => shell[source])
  if (wanted !== 'all') return [own[0] ?? wanted]
  return own.length ? own : ['image', 'video']
}

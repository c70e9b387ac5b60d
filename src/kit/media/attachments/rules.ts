export type FileKind = 'image' | 'video' | 'pdf' | 'word' | 'excel' | 'other'

const endings: [FileKind, string][] = [
  ['image', 'jpg jpeg png apng gif bmp webp svg tiff tif heic'],
  ['video', 'mp4 m4v avi mov wmv flv mkv webm mpeg ogg'],
  ['pdf', 'pdf'],
  ['word', 'doc docx'],
  ['excel', 'xls xlsx'],
]

const FILE_KIND_BY_EXTENSION: Readonly<Partial<Record<string, FileKind>>> =
  Object.fromEntries(endings.flatMap(([kind, list]) => list.split(' ').map(ending => [ending, kind])))

const endingOf = (name: string) => name.slice(name.lastIndexOf('.') + 1).toLowerCase()

export const fileKind = (name = ''): FileKind => FILE_KIND_BY_EXTENSION[endingOf(name)] ?? 'other'

/** What a field takes; both where it names neither. */
export type Media = 'image' | 'video'

export const isAccepted = (kind: FileKind, accept?: Media) => accept ? kind === accept : kind === 'image' || kind === 'video'

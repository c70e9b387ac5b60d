import { readdirSync, readFileSync } from 'node:fs'
import { endpoints, FileAnswer, open, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { personBy } from './people'

interface StoredFile {
  id: string
  /** 10 a picture, 20 a film, 30 anything else */
  type: string
  original: string
  fileName: string
  bytes: Uint8Array
  mime: string
}

export const files = defineEntity('files', () => new Map(samples.map(file => [file.id, file])))

/** Photos, films and documents that people have sent before; each has its file's name as id. */
const sampleFolder = new URL('../samples/', import.meta.url)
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

const colours = ['#1c64fd', '#0082f0', '#ff9a1a', '#1cb86a', '#936bfe', '#ff4d7a', '#13a8a8']

/** A plain picture of a person, or of an office that has none: a character of the name on a colour. */
function drawAvatar(letter: string, colour: string) {
  return `<svg xmlns="http://www.w3.org/2000/svg" width="96" height="96" viewBox="0 0 96 96"><rect width="96" height="96" fill="${colour}"/>`
    + `<text x="48" y="50" fill="#fff" font-size="46" font-family="sans-serif" text-anchor="middle" dominant-baseline="central">${letter}</text></svg>`
}

function avatarAt(world: World, id: string) {
  const [, kind, whose] = /^(avatar|office)-(.+)$/.exec(id) ?? []
  if (!whose) return
  if (kind === 'office') return drawAvatar(whose[0]!, colours[0]!)
  const person = personBy(world, 'workCode', whose)
  return person && drawAvatar(person.name.includes('·') ? person.name[0]! : person.name.at(-1)!, colours[Number(person.workCode) % colours.length]!)
}

export default endpoints({
  'POST admin/sys-file/upload': async ({ world, body }) => {
    const file = Object.values(body).find(part => part instanceof File) ?? refuse('请选择文件')
    const bytes = new Uint8Array(await file.arrayBuffer())
    // Nothing may be waited for from here on: phones send several files at once.
    const id = String(70001 + files(world).size)
    const fileName = `${id}${/\.\w+$/.exec(file.name)?.[0] ?? ''}`
    files(world).set(id, { id, type: body.type, original: file.name, fileName, bytes, mime: file.type || 'application/octet-stream' })
    return { fileId: id, original: file.name, fileName }
  },

  'GET admin/sys-file/list': ({ world, all }) => all('ids').flatMap(id => {
    const file = files(world).get(id)
    return file ? [{ id, original: file.original, fileName: file.fileName, size: file.bytes.length }] : []
  }),

  // Pictures load this address by themselves, without the phone's token.
  'GET admin/sys-file/fileRedirectUrl': open(({ world, query: { id = '' } }) => {
    const avatar = avatarAt(world, id)
    if (avatar) return new FileAnswer(Buffer.from(avatar), 'image/svg+xml', 'avatar.svg')
    const file = files(world).get(id) ?? refuse('文件不存在', 404)
    return new FileAnswer(file.bytes, file.mime, file.original)
  }),
})

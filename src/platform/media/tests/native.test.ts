/*
 * Checks the calls for the phone's camera, album, viewers and editor against a phone that exists
 * only in memory. A call reaches the stubbed `window.zelSupport`, which asks the `answer` mock and
 * passes its value to `complete` on a later timer tick, an Error as a failed reply. The files
 * behind the paths live in the `folder` map, which is filled anew before each test. `answer` isn't
 * reset there, so a test sets it before its first call.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { captureWithNativeCamera, editWithNativeImageEditor, openDocument, pickWithNativeAlbum, playWithNativeVideoPlayer } from '../native'

/** The phone shell's answer to calls for its camera, album, editor and player. Each test sets it. */
const answer = vi.fn<(call: number, argument: unknown) => unknown>()
const photo = '/storage/DCIM/photo.jpg'

/**
 * vi.mock is moved above the imports, so what its factory uses has to come from vi.hoisted. A
 * plain const wouldn't be initialised yet.
 */
const openLink = vi.hoisted(() => vi.fn())
vi.mock('../../phone', () => ({ openLink }))
// Relative addresses are resolved against `baseURI`. One that begins with "/" keeps the host but
// loses the "/app/" folder.
vi.stubGlobal('document', { baseURI: 'https://mill.example/app/' })

beforeEach(() => {
  folder.clear()
  folder.set(photo, new Blob(['jpg'], { type: 'image/jpeg' }))
  vi.stubGlobal('window', {
    zelSupport: {
      syscall0ByJs({ magic, args, complete }: { magic: number, args: unknown[], complete: (reply: object) => void }) {
        const data = answer(magic, args[0])
        setTimeout(() => complete(data instanceof Error ? { ok: false, msg: data.message } : { ok: true, data }))
        return { recognized: true, async: true }
      },
    },
  })
})

/** The files on the phone. */
const folder = vi.hoisted(() => new Map<string, Blob>())
vi.mock('../../files', () => ({
  openedFolder: '_doc/opened',
  files: {
    read: async (path: string) => folder.get(path),
    write: async (path: string, content: Blob) => folder.set(path, content),
    remove: async (path: string) => folder.delete(path),
    addressOf: async (path: string) => `shell:${path}`,
  },
}))

const wish = { maxDuration: 60, captureMode: 'photo', enableEdit: true } as const
const choice = { maxCount: 2, mediaType: 'all', enableOriginal: true, enableEdit: true } as const

it('a captured file is returned, whether the phone responds with an object or a string', async () => {
  answer.mockReturnValue({ path: photo, fileName: 'fault.jpg', thumbnailPath: '/data/poster.jpg' })
  const [capture] = await captureWithNativeCamera(wish)
  expect(answer).toHaveBeenLastCalledWith(700, wish)
  expect(capture).toMatchObject({ file: { name: 'fault.jpg', type: 'image/jpeg', size: 3 }, poster: 'shell:/data/poster.jpg' })

  // A string is parsed as JSON. The entry with an empty path is dropped, and the one without a
  // `fileName` is named after the end of its path.
  answer.mockReturnValue(JSON.stringify([{ path: photo }, { path: '' }, { path: photo, fileName: 'two.jpg' }]))
  expect((await pickWithNativeAlbum(choice)).map(({ file }) => file.name)).toEqual(['photo.jpg', 'two.jpg'])
})

it('the phone tells the kind of a file that shows it neither by its name nor by its content', async () => {
  // A Blob made without a type reports none, and the path has no extension, so only the `type` in
  // the phone's reply is left.
  folder.set('/album/1000012345', new Blob(['jpg']))
  folder.set('/album/1000012346', new Blob(['mp4'], { type: 'application/octet-stream' }))
  answer.mockReturnValue([{ path: '/album/1000012345', type: 'image' }, { path: '/album/1000012346', type: 'video' }])
  expect((await pickWithNativeAlbum(choice)).map(({ file }) => file.type)).toEqual(['image/jpeg', 'video/mp4'])
})

it('the phone\'s viewers get whole addresses, and copies of files that only the page holds', async () => {
  // Forgets the calls of earlier tests, because the addresses are collected from all recorded
  // calls.
  answer.mockReset()
  await playWithNativeVideoPlayer({ url: '/api/file?id=7' })
  await playWithNativeVideoPlayer({ url: 'data:video/mp4;base64,AAAA' })
  const urls = answer.mock.calls.map(([, asked]) => (asked as { url: string }).url)
  expect(urls).toEqual(['https://mill.example/api/file?id=7', '_doc/opened/video.mp4'])
  // Four base64 characters hold three bytes.
  expect(folder.get(urls[1]!)?.size).toBe(3)

  vi.spyOn(console, 'warn').mockReturnValue()
  answer.mockReturnValue(new Error('no viewer'))
  await openDocument('/api/file?id=7')
  expect(openLink).toHaveBeenCalledWith('/api/file?id=7')
})

it('a cancelled capture returns nothing, and other failures are reported', async () => {
  // The first is a failed reply whose message speaks of cancelling, the others are successful
  // replies that name no file.
  for (const nothing of [new Error('User Cancelled'), '', 'ok']) {
    answer.mockReturnValue(nothing)
    expect([await captureWithNativeCamera(wish), await pickWithNativeAlbum(choice)]).toEqual([[], []])
    await playWithNativeVideoPlayer({ url: 'film.mp4' })
  }

  answer.mockReturnValue(new Error('camera is busy'))
  await expect(captureWithNativeCamera(wish)).rejects.toThrow('camera is busy')
})

it('a picture is passed to the phone\'s own editor, and the edited one is returned', async () => {
  const picture = new Blob(['before'])
  // Compares by identity: the picture must be in the folder, under the path the editor gets,
  // before the call is made.
  answer.mockImplementation((_, asked) =>
    folder.get((asked as { path: string }).path) === picture ? { path: photo } : new Error('no such picture'),
  )
  expect(await editWithNativeImageEditor(picture)).toMatchObject({ type: 'image/jpeg', size: 3 })
  // The temporary copy is removed after the edit, while the file that the editor returned stays.
  expect([...folder.keys()]).toEqual([photo])

  answer.mockImplementation((_, asked) => {
    const { path } = asked as { path: string }
    folder.set(path, new Blob(['marked'], { type: 'image/jpeg' }))
    return { path }
  })
  expect(await editWithNativeImageEditor(picture), 'the editor has saved the picture in place').toMatchObject({ size: 6 })

  answer.mockReset()
  answer.mockReturnValue(undefined) // The user closes the editor without a change.
  expect(await editWithNativeImageEditor(picture)).toBeUndefined()
})

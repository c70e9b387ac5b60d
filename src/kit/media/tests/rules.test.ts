/*
 * Checks the rules for attachments as tables of input and expected result: the kind of a file, its
 * stored name, whether a field takes it, its size limit and the sources offered for it. The rules
 * are plain functions, so no page or upload is needed.
 */
import { describe, expect, it } from 'vitest'
import { fileKind, isAccepted, isTooLarge, nameWithEnding, sourcesFor } from '../attachments/rules'

// The case of the ending doesn't matter, a bare "pdf" counts as an ending, and a missing name
// gives "other".
it.each([
  ['fault.JPG', 'image'], ['loom.webm', 'video'], ['note.PDF', 'pdf'], ['pdf', 'pdf'], ['plan.docx', 'word'],
  ['hours.xls', 'excel'], ['data.zip', 'other'], [undefined, 'other'],
])('the file %s is of kind %s', (name, kind) => {
  expect(fileKind(name)).toBe(kind)
})

// A dot alone doesn't make an ending: "IMG.20250618" still gets ".mov". An ending that is known
// stays even if the type contradicts it, and a type without a known ending adds nothing.
it.each([
  ['1000012345', 'image/jpeg', '1000012345.jpg'],
  ['IMG.20250618', 'video/quicktime', 'IMG.20250618.mov'],
  ['photo.png', 'image/jpeg', 'photo.png'],
  ['data', 'application/octet-stream', 'data'],
  ['data', '', 'data'],
])('the file %s of type "%s" is stored as %s', (name, type, stored) => {
  expect(nameWithEnding({ name, type })).toBe(stored)
})

describe('a field', () => {
  // A lone "image/png" also takes a JPEG, but beside ".pdf" in a list it doesn't. Without a MIME
  // type the name has to decide, as for "clip.mov".
  it.each([
    [undefined, 'notes.txt', 'text/plain', true],
    ['image/*', 'clip.mp4', 'video/mp4', false],
    ['image/png', 'photo.jpg', 'image/jpeg', true],
    ['image/*,video/*', 'clip.mp4', 'video/mp4', true],
    ['image/*,video/*', 'note.pdf', 'application/pdf', false],
    [['.pdf', 'image/png'], 'photo.jpg', 'image/jpeg', false],
    [['.PDF', 'image/png'], 'note.pdf', undefined, true],
    ['image/jpeg,application/pdf', 'photo.jpg', undefined, true],
    ['video/quicktime,application/pdf', 'clip.mov', undefined, true],
    ['image/*,application/msword', 'plan.docx', undefined, true],
    ['xlsx,pdf', 'hours.xlsx', undefined, true],
  ])('with the types %s accepts %s (%s): %s', (accept, name, mime, taken) => {
    expect(isAccepted({ name, kind: fileKind(name), mime }, accept)).toBe(taken)
  })

  it('accepts a file of exactly the maximum size, and any size without a maximum', () => {
    const megabytes = 1024 * 1024
    // With a limit of 2, 2097152 bytes pass and one byte more is too large. A limit of 0 means
    // none.
    expect([isTooLarge(2 * megabytes, 2), isTooLarge(2 * megabytes + 1, 2), isTooLarge(99 * megabytes, 0)])
      .toEqual([false, true, false])
  })

  // A camera of the shell's own replaces the album for pictures, but stands beside it for "all".
  // Without either, "all" falls back to the separate inputs for pictures and videos.
  it.each([
    ['image', { camera: true, album: true }, ['camera']],
    ['image', { camera: false, album: true }, ['album']],
    ['video', { camera: false, album: false }, ['video']],
    ['all', { camera: true, album: true }, ['camera', 'album']],
    ['all', { camera: false, album: true }, ['album']],
    ['all', { camera: false, album: false }, ['image', 'video']],
  ] as const)('for %s in a shell with %o offers %o', (wanted, own, sources) => {
    expect(sourcesFor(wanted, own)).toEqual(sources)
  })
})

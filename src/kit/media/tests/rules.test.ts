import { expect, it } from 'vitest'
import { fileKind, isAccepted } from '../attachments/rules'

it.each([
  ['fault.JPG', 'image'], ['loom.webm', 'video'], ['note.PDF', 'pdf'], ['pdf', 'pdf'], ['plan.docx', 'word'],
  ['hours.xls', 'excel'], ['data.zip', 'other'], [undefined, 'other'],
])('%s is of kind %s', (name, kind) => {
  expect(fileKind(name)).toBe(kind)
})

it.each([
  [undefined, ['image', 'video']],
  ['image', ['image']],
  ['video', ['video']],
] as const)('a field that accepts %s takes %j', (accept, taken) => {
  expect((['image', 'video', 'pdf', 'other'] as const).filter(kind => isAccepted(kind, accept))).toEqual(taken)
})

/*
 * Checks how the name of a process is translated, with a small mocked dictionary and a language
 * switch that each test sets before it reads a text. As in the mocks, a word or key without a
 * translation comes back unchanged, and the functions under test have to cope with that.
 */
import { expect, it, vi } from 'vitest'
import { nameOfProcess, processText } from '../processText'

const uyghur: Record<string, string> = { 'process.WP_Spinning': 'شىشا', 细纱: 'شىشا', 辅机设备: 'ياردەمچى ئۈسكۈنىلەر' }
const language = vi.hoisted(() => ({ isUyghur: true }))
vi.mock('@/texts', () => ({
  wordText: (word?: string) => (language.isUyghur && word && uyghur[word]) || word,
  t: (key: string) => (language.isUyghur ? uyghur : { 'process.WP_Spinning': '细纱' } as Record<string, string>)[key] ?? key,
}))

it.each([
  ['细纱工序', 'شىشا', '细纱工序'],
  ['细纱', 'شىشا', '细纱'],
  ['染色工序', '染色工序', '染色工序'],
  ['', undefined, undefined],
  [null, undefined, undefined],
])('the process %j reads %j in Uyghur and %j in Chinese', (sent, inUyghur, inChinese) => {
  language.isUyghur = true
  expect(processText(sent)).toBe(inUyghur)
  language.isUyghur = false
  expect(processText(sent)).toBe(inChinese)
})

it('a process is recognised by its code if there is one, else by its name', () => {
  language.isUyghur = true
  // The label "?" shows that a known code wins. WP_New has no text, so its label is used instead.
  expect([{ code: 'WP_Spinning', label: '?' }, { label: '辅机设备' }, { code: 'WP_New', label: '染色' }].map(nameOfProcess)).toEqual([
    'شىشا',
    'ياردەمچى ئۈسكۈنىلەر',
    '染色',
  ])
})

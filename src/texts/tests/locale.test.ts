/*
 * Starts the app's language for real and checks what t, wordText, the joining functions, Vant's
 * controls and vBidi then return. Each test stores a language through startIn, which has
 * initLocale load the matching texts. The language, the catalog and Vant's texts are module-wide
 * and carry over from test to test, so a test has to set its language before it looks anything up.
 */
import { Locale as Controls } from 'vant'
import { afterAll, beforeEach, expect, test, vi } from 'vitest'
import { posts } from '@mill/data/posts'
import { leaveTypes } from '@mill/data/requests'
import { dictionaries } from '@mill/world/app/dictionaries'
import { partitions } from '@mill/world/floor/partitions'
import { factories } from '@mill/world/people/factories'
import { storage } from '@/platform'
import { vBidi } from '../bidi'
import { count, dateText, field, inUnit, phrase, tab } from '../joins'
import { initLocale, locale } from '../locale'
import { t } from '../t'
import { wordText } from '../wordText'

const root = { lang: '' }
// initLocale writes to documentElement.lang, so the stub must be in place before each start. Tests
// read the language back from root.
beforeEach(() => { vi.stubGlobal('document', { documentElement: root }) })
afterAll(() => { vi.unstubAllGlobals() })

async function startIn(stored: string) {
  // The key has to equal storedForStart.language, or initLocale would miss this value.
  storage.set('currentLang', stored)
  await initLocale()
}

// The Uyghur row has to come last: initLocale switches Vant to Uyghur but never back to Chinese. A
// stored value other than ug-CN, such as en, starts the app in Chinese.
test.each([
  ['zh-CN', 'zh-CN', '取消', '取消'],
  ['en', 'zh-CN', '取消', '取消'],
  ['ug-CN', 'ug-CN', 'بىكار قىلىش', 'بىكار قىلىش'],
])('started with the language %s stored, the app and its controls use %s', async (stored, spoken, cancel, cancelOfControls) => {
  await startIn(stored)
  expect([locale.value, root.lang, t('cancel'), Controls.messages().cancel]).toEqual([spoken, spoken, cancel, cancelOfControls])
})

test('texts are joined with their values in a single way', async () => {
  await startIn('zh-CN')
  // A colon at the end of the label isn't doubled. Zero counts as a value, while an empty string
  // reads --.
  expect([field('工号：', 12), field('工号', 0), field('工号 :', '')]).toEqual(['工号：12', '工号：0', '工号：--'])
  expect([count(3, '台'), count(null, '台')]).toEqual(['3台', '--台'])
  expect([tab('待抢单', 3), tab('待抢单', undefined)]).toEqual(['待抢单(3)', '待抢单'])
  expect([inUnit('产量', 'kg'), phrase('细纱', '耗电', '趋势')]).toEqual(['产量(kg)', '细纱耗电趋势'])
  expect([dateText({ year: 2025, month: '05' }), dateText({ month: 3, day: 1 })]).toEqual(['2025年05月', '3月1日'])
})

test('a known word of the back end is translated, and an unknown one is shown as sent', async () => {
  await startIn('zh-CN')
  expect(wordText('病假')).toBe('病假')
  await startIn('ug-CN')
  expect([wordText('病假'), wordText('探亲假')]).toEqual(['كېسەل رۇخسىتى', '探亲假'])
  // For 12号精梳机, the kind 精梳机 is looked up apart from the number, which then follows the
  // translation; a letter such as A stays with its number. 3号楼 has the same form, but its kind is
  // unknown, so it stays whole.
  expect([wordText('12号精梳机'), wordText('1号A抓棉机'), wordText('3号楼')]).toEqual(['ئىنچىكە تاراش 12', 'پاختا تۇتۇش 1A', '3号楼'])
  // Here the kind surrounds the number: 尾纱 and 机 are joined before the lookup, which is repeated
  // without 机 if it finds nothing.
  expect(wordText('尾纱4号机')).toBe('قالدۇق يىپ ماشىنىسى 4')
  // A name without a text of its own is split after the first 厂, and both halves must be known.
  expect(wordText('纺一厂细纱车间')).toBe('1-زاۋۇت شىشا سېخى')
  expect(field('كاشىلا تىپى', '病假')).toBe('كاشىلا تىپى: \u2068كېسەل رۇخسىتى\u2069')
})

test('no short list of the back end has a Chinese word to choose from for a reader of Uyghur', async () => {
  await startIn('ug-CN')
  const isChinese = (word: string) => /\p{Script=Han}/u.test(word)
  // The words of process_type are exempt, so they may stay Chinese without failing this test.
  const { process_type: _processes, ...lists } = dictionaries
  const labels = Object.values(lists).flat().map(({ label }) => label)
  const words = [leaveTypes, partitions, labels, posts.map(({ name }) => name), factories.map(({ parkName }) => parkName)].flat()
  expect(words.filter(word => isChinese(wordText(word)))).toEqual([])
})

test('a date beside Uyghur words is isolated from them, and they from each other', async () => {
  await startIn('ug-CN')
  expect(dateText({ year: 2025, month: 3 })).toBe('2025-\u2060يىل 3-\u2060ئاي')
  expect([count(33, 'سېكۇنت'), count(12, '-كۈن')]).toEqual(['33\u00a0سېكۇنت', '12-\u2060كۈن'])
  expect(count('-50.00', 'يۈەن')).toBe('\u2068-50.00\u2069\u00a0يۈەن')
  expect(field(t('leave_module.startTime'), '2025-03-01')).toBe('باشلىنىش ۋاقتى: \u20682025-03-01\u2069')
  expect(wordText('0.1/1.5 نومۇر')).toBe('\u20680.1/1.5\u2069 نومۇر')
})

// An undefined direction means that dir stays unset, in Chinese even with an explicit ltr. In
// Uyghur, auto follows the text.
test.each([
  ['zh-CN', 'ltr', '1001', undefined],
  ['ug-CN', undefined, '1001', 'ltr'],
  ['ug-CN', 'auto', 'V2.1', 'ltr'],
  ['ug-CN', 'auto', 'ماشىنا', 'rtl'],
])('in %s v-bidi:%s gives %s the direction %s', async (language, arg, textContent, direction) => {
  await startIn(language)
  const element = { textContent, style: {} } as HTMLElement
  ;(vBidi as (element: HTMLElement, binding: { arg?: string }) => void)(element, { arg })
  expect(element.dir).toBe(direction)
})

import { readonly, ref } from 'vue'
import { restartApp, storage } from '@/platform'
import { useCatalog, type Catalog } from './t'

export type Locale = 'zh-CN' | 'ug-CN'

const storedUnder = 'currentLang'
const current = ref<Locale>('zh-CN')

export const locale = readonly(current)

const catalogs = {
  'zh-CN': { all: () => import('./zh-CN.json'), first: () => import('./zh-CN.json?first') },
  'ug-CN': { all: () => import('./ug-CN.json'), first: () => import('./ug-CN.json?first') },
}

/** The texts of a language, also of one that the app doesn't speak now. The first ones are those of the login page. */
export const textsOf = async (language: Locale, part: 'all' | 'first'): Promise<Partial<Catalog>> => (await catalogs[language][part]()).default

let all: Promise<void> | undefined

/** The login page begins without most of them. */
export const loadAllTexts = () => all ??= textsOf(current.value, 'all').then(useCatalog).catch(error => {
  all = undefined
  throw error
})

/** Takes up the stored language. No text can be looked up before this has resolved. */
export async function initLocale(part: 'all' | 'first' = 'all') {
  current.value = storage.get(storedUnder) === 'ug-CN' ? 'ug-CN' : 'zh-CN'
  document.documentElement.lang = current.value
  all = undefined
  await Promise.all([
    part === 'all' ? loadAllTexts() : textsOf(current.value, part).then(useCatalog),
    current.value === 'ug-CN' && import('./uyghur').then(({ speakUyghur }) => speakUyghur()),
  ])
}

/** Stores the choice and starts the app anew in it, at its home. */
export function setLocale(choice: Locale) {
  storage.set(storedUnder, choice)
  restartApp()
}

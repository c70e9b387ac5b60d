import { readonly, ref } from 'vue'
import { restartApp, storage } from '@/platform'
import { storedForStart } from '@/platform/earlyStart'
import { addTexts, type Catalog } from './t'

export type Locale = 'zh-CN' | 'ug-CN'

const storedUnder = storedForStart.language
const current = ref<Locale>('zh-CN')

export const locale = readonly(current)

/**
 * Parts of the catalogs: texts of the login page, of the home page, and of all other pages. A phone loads only the
 * parts that it shows.
 */
export type Texts = 'login' | 'home' | 'pages'

const catalogs = {
  'zh-CN': {
    login: () => import('./zh-CN.json?login'),
    home: () => import('./zh-CN.json?home'),
    pages: () => import('./zh-CN.json?pages'),
  },
  'ug-CN': {
    login: () => import('./ug-CN.json?login'),
    home: () => import('./ug-CN.json?home'),
    pages: () => import('./ug-CN.json?pages'),
  },
}

/** The texts of a language, which may differ from the current one. */
export const textsOf = async (language: Locale, part: Texts): Promise<Partial<Catalog>> => (await catalogs[language][part]()).default

const coming = new Map<Texts, Promise<void>>()

function bring(part: Texts) {
  const texts = coming.get(part) ?? textsOf(current.value, part).then(addTexts).catch(error => {
    coming.delete(part)
    throw error
  })
  coming.set(part, texts)
  return texts
}

/** Loads the texts that a page can show. */
export const loadTexts = (of: Texts) => Promise.all(of === 'pages' ? [bring('home'), bring('pages')] : [bring(of)])

/** Sets the stored language. Texts can be looked up once this has resolved. */
export async function initLocale(part: Texts = 'pages') {
  current.value = storage.get(storedUnder) === 'ug-CN' ? 'ug-CN' : 'zh-CN'
  document.documentElement.lang = current.value
  coming.clear()
  await Promise.all([
    loadTexts(part),
    current.value === 'ug-CN' && import('./uyghur').then(({ speakUyghur }) => speakUyghur()),
  ])
}

/** Stores the language and restarts the app. */
export function setLocale(choice: Locale) {
  storage.set(storedUnder, choice)
  void restartApp()
}

import { Locale as Controls } from 'vant'
import { readonly, ref } from 'vue'
import { restartApp, storage } from '@/platform'
import { useCatalog, type Catalog } from './t'

export type Locale = 'zh-CN' | 'ug-CN'

const storedUnder = 'currentLang'
const current = ref<Locale>('zh-CN')

export const locale = readonly(current)

/** Takes up the stored language. No text can be looked up before this has resolved. */
export async function initLocale() {
  current.value = storage.get(storedUnder) === 'ug-CN' ? 'ug-CN' : 'zh-CN'
  document.documentElement.lang = current.value

  if (current.value === 'ug-CN') {
    const { texts, controls } = await import('./uyghur')
    useCatalog(texts)
    Controls.use('ug-CN', controls)
  } else {
    useCatalog(await textsOf('zh-CN'))
  }
}

/** The texts of a language, also of one that the app doesn't speak now. */
export const textsOf = async (language: Locale): Promise<Catalog> =>
  language === 'ug-CN' ? (await import('./uyghur')).texts : (await import('./zh-CN.json')).default

/** Stores the choice and starts the app anew in it, at its home. */
export function setLocale(choice: Locale) {
  storage.set(storedUnder, choice)
  restartApp()
}

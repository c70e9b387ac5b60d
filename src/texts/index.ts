export { t, type TextKey } from './t'
export { initLocale, locale, setLocale, type Locale } from './locale'

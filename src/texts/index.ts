export { t, type TextKey } from './t'
export { initLocale, locale, setLocale, type Locale } from './locale'
export { ago, count, dateText, field, inUnit, phrase, tab } from './joins'
export { vBidi } from './bidi'

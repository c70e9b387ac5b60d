export { asSent } from './asSent'
export { t, type TextKey } from './t'
export { initLocale, loadTexts, locale, setLocale, textsOf, type Locale, type Texts } from './locale'
export { ago, count, dateText, field, inUnit, phrase, tab } from './joins'

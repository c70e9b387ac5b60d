import { askUser } from '@/platform'
import { locale, setLocale, t, type Locale } from '@/texts'

/** The app starts anew in the other language, so the user is asked first. */
export async function switchLanguage(choice: Locale) {
  if (choice === locale.value) return
  const yes = await askUser({
    title: t('languageSwitchConfirmTitle'),
    text: t('languageSwitchConfirmMessage'),
    yes: t('languageSwitchConfirmButton'),
    no: t('qu-xiao'),
  })
  if (yes) setLocale(choice)
}

import { askUser } from '@/platform'
import { locale, setLocale, t, textsOf, type Locale, type TextKey } from '@/texts'

/**
 * Restarts the app in another language if the user agrees. The question is asked in both languages, since the user
 * may have tapped an unreadable language by mistake.
 */
export async function switchLanguage(choice: Locale) {
  if (choice === locale.value) return
  const patience = new Promise<undefined>(resolve => setTimeout(resolve, 3000))
  const texts = await Promise.race([textsOf(choice, 'login'), patience]).catch(() => undefined)
  const say = (key: TextKey) => [texts?.[key], t(key)].filter(Boolean).join('\n')

  const yes = await askUser({
    title: say('languageSwitchConfirmTitle'),
    text: say('languageSwitchConfirmMessage'),
    yes: say('languageSwitchConfirmButton'),
    no: say('qu-xiao'),
  })
  if (yes) setLocale(choice)
}

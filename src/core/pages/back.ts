import { watch } from 'vue'
import { closePopup, quitApp, showToast } from '@/platform'
import { t } from '@/texts'
import { closePage } from './navigation'
import { stack, topPage } from './stack'

const doublePress = 300
const timeToLeave = 5000

let pressedAt = -doublePress
let askedToLeaveAt = -timeToLeave

watch(topPage, () => { askedToLeaveAt = -timeToLeave })

/** A press of the phone's back button. Returns true when the user leaves the app. */
export function pressBack() {
  const page = topPage.value
  const at = performance.now()
  if (!page || at - pressedAt < doublePress) return false
  pressedAt = at

  if (closePopup() || [...page.backHandlers].reverse().some(handle => handle())) return false
  if (stack.value.length > 1 || !page.page.entry) {
    closePage(page)
    return false
  }

  if (at - askedToLeaveAt < timeToLeave) {
    quitApp()
    return true
  }
  askedToLeaveAt = at
  showToast(t('main_module.clickAgainToExit'))
  return false
}

import { watch } from 'vue'
import { closePopup, loading, quitApp, showToast } from '@/platform'
import { t } from '@/texts'
import { closePage } from './navigation'
import { stack, topPage } from './stack'

const doublePress = 300
const timeToLeave = 5000

let pressedAt = -doublePress
let askedToLeaveAt = -timeToLeave

watch(topPage, () => { askedToLeaveAt = -timeToLeave })

let toldToWait = false
watch(() => loading.value === undefined, () => { toldToWait = false })

/** Handles the phone's back button. Returns true when the user leaves the app. */
export function pressBack() {
  const page = topPage.value
  const at = performance.now()
  if (!page || at - pressedAt < doublePress) return false
  pressedAt = at

  // While a form is being sent, the first press only shows a message, since the back end may still refuse the form. A
  // second press leaves the page.
  if (loading.value !== undefined && !toldToWait) {
    toldToWait = true
    showToast(loading.value || t('me_module.submitting'))
    return false
  }

  if (closePopup() || [...page.backHandlers].reverse().some(handle => handle())) return false
  if (stack.value.length > 1 || !page.page.entry) {
    closePage(page)
    return false
  }

  if (at - askedToLeaveAt < timeToLeave) {
    void quitApp()
    return true
  }
  askedToLeaveAt = at
  showToast(t('main_module.clickAgainToExit'))
  return false
}

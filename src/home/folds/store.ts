import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { apiGet, apiPost, beforeLogout, onSessionEnd, useSystemStore } from '@/core'
import { inFront, now } from '@/platform'
import { moduleCodes, type ModuleCode } from '../moduleCodes'
import { foldedIn, forgetFolds, keepFolds, readFolds, type Folds } from './kept'
import { codesIn } from './reply'

const none: Folds = { known: [], changes: {}, changedAt: 0 }
const sendAfter = 10_000
const askAfter = 2_000

/**
 * The home sections that the user has folded. A change applies at once and is stored on the phone. It is sent ten
 * seconds after the last change, so that the user's other phones get it.
 */
export const useHomeModuleStore = defineStore('homeModule', () => {
  const system = useSystemStore()
  const folds = shallowRef(none)
  const hidden = computed(() => new Set(foldedIn(folds.value)))

  /** The storage scope of the signed-in user; empty while signed out. */
  let place = ''
  let timer: ReturnType<typeof setTimeout> | undefined
  let sending: Promise<void> | undefined
  let sends = 0
  let askedAt = 0

  function keep(next: Folds) {
    folds.value = next
    keepFolds(place, next)
    sendIn(next.changedAt + sendAfter - now().getTime())
  }

  function forget() {
    if (place) forgetFolds(place)
    place = ''
    folds.value = none
    clearTimeout(timer)
  }

  const allSent = () => Object.keys(folds.value.changes).length === 0

  function sendIn(wait: number) {
    clearTimeout(timer)
    if (!allSent()) timer = setTimeout(flushPendingChanges, Math.max(0, wait))
  }

  const isModuleHidden = (code: ModuleCode) => hidden.value.has(code)

  function setModuleHidden(code: ModuleCode, isHidden: boolean) {
    if (!place || isHidden === isModuleHidden(code)) return
    keep({ ...folds.value, changes: { ...folds.value.changes, [code]: isHidden }, changedAt: now().getTime() })
  }

  /** Sends the waiting changes now. */
  async function flushPendingChanges() {
    if (!allSent()) await (sending ??= send().finally(() => { sending = undefined }))
  }

  /**
   * Requests the folds that the server has. Each update replaces all of them, so changes from the user's other phones
   * must be included. No request is made while the app is in the background.
   */
  async function askKnown() {
    const answer = inFront.value ? await apiGet('admin/app/module/hide').catch(() => undefined) : undefined
    return codesIn(answer) ?? folds.value.known
  }

  async function send() {
    const [owner, sent] = [place, folds.value.changes]
    const known = await askKnown()
    if (owner !== place) return
    const codes = new Set(foldedIn({ ...folds.value, known, changes: sent }))
    const moduleList = moduleCodes.map(moduleCode => ({ moduleCode, hideFlag: codes.has(moduleCode) ? 1 : 0 }))
    sends++
    try {
      await apiPost({ url: 'admin/app/module/hide/batch', data: { moduleList } })
      if (owner === place) keep({ ...folds.value, known: [...codes], changes: without(folds.value.changes, sent) })
    } catch (error) {
      console.warn('[home] The folds could not be sent', error)
      if (owner === place) sendIn(sendAfter)
    }
  }

  /** Loads the folds that the user changed on other phones. */
  async function initialize() {
    if (!place || now().getTime() - askedAt < askAfter) return
    askedAt = now().getTime()
    const [owner, sendsBefore] = [place, sends]
    try {
      const known = codesIn(await apiGet('admin/app/module/hide'))
      // A reply that was overtaken by an update doesn't contain it.
      const isCurrent = owner === place && sends === sendsBefore && !sending
      if (known && isCurrent) keep({ ...folds.value, known })
    } catch (error) {
      console.warn('[home] The folds could not be loaded', error)
    }
  }

  onSessionEnd(forget)
  beforeLogout(flushPendingChanges)

  watch(() => system.sessionInfo, user => {
    if (!user || place) return
    place = `${user.tenantId}:${user.userId}`
    askedAt = 0
    keep(readFolds(place))
    void initialize()
  }, { immediate: true, flush: 'sync' })

  watch(inFront, front => { void (front ? initialize() : flushPendingChanges()) })

  return { isModuleHidden, setModuleHidden, initialize, flushPendingChanges }
})

/** The changes that were made after `sent` was sent. */
function without(changes: Folds['changes'], sent: Folds['changes']): Folds['changes'] {
  return Object.fromEntries(Object.entries(changes).filter(([code, isHidden]) => sent[code as ModuleCode] !== isHidden))
}

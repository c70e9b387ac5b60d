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
 * The sections that the user has folded. A fold counts at once and stays on the phone; the server, through which it
 * reaches the user's other phones, is told ten seconds after the last one.
 */
export const useHomeModuleStore = defineStore('homeModule', () => {
  const system = useSystemStore()
  const folds = shallowRef(none)
  const hidden = computed(() => new Set(foldedIn(folds.value)))

  /** Under whose name the phone keeps them; nobody's while nobody is signed in. */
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

  /** Tells the server now, if there is anything to tell. */
  async function flushPendingChanges() {
    if (!allSent()) await (sending ??= send().finally(() => { sending = undefined }))
  }

  /**
   * The folds that the server knows now. All folds are sent together: those that the user has changed on another phone
   * must stay. Behind other apps a phone asks nothing.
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

  /** Asks the server what the user folded on other phones. */
  async function initialize() {
    if (!place || now().getTime() - askedAt < askAfter) return
    askedAt = now().getTime()
    const [owner, sendsBefore] = [place, sends]
    try {
      const known = codesIn(await apiGet('admin/app/module/hide'))
      // an answer that a send has overtaken doesn't know of what was sent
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

/** What has changed since `sent` was sent. */
function without(changes: Folds['changes'], sent: Folds['changes']): Folds['changes'] {
  return Object.fromEntries(Object.entries(changes).filter(([code, isHidden]) => sent[code as ModuleCode] !== isHidden))
}

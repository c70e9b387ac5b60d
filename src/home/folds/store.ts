import { defineStore } from 'pinia'
import { computed, shallowRef, watch } from 'vue'
import { apiGet, apiPost, beforeLogout, onSessionEnd, useSystemStore } from '@/core'
import { inFront, now } from '@/platform'
import { moduleCodes, type ModuleCode } from '../moduleCodes'
import { getFoldedCodes, removeStoredFolds, storeFolds, readStoredFolds, type Folds } from './storedFolds'
import { readFoldedCodes } from './reply'

const none: Folds = { known: [], changes: {}, changedAt: 0 }
const sendDelay = 10_000
const shortestRefetch = 2_000

/**
 * Remembers which home cards the user has folded. A change applies at once and is stored on the phone. Ten seconds
 * after the last change, the changes are sent to the server, from which the user's other phones get them.
 */
export const useHomeModuleStore = defineStore('homeModule', () => {
  const system = useSystemStore()
  const folds = shallowRef(none)
  const hidden = computed(() => new Set(getFoldedCodes(folds.value)))

  /** Tells apart the stored data of several users on the same phone. Empty while nobody is signed in. */
  let scope = ''
  let timer: ReturnType<typeof setTimeout> | undefined
  let sending: Promise<void> | undefined
  let sends = 0
  let fetchedAt = 0

  function update(next: Folds) {
    folds.value = next
    storeFolds(scope, next)
    scheduleSend(next.changedAt + sendDelay - now().getTime())
  }

  function reset() {
    if (scope) removeStoredFolds(scope)
    scope = ''
    folds.value = none
    clearTimeout(timer)
  }

  const hasNothingToSend = () => Object.keys(folds.value.changes).length === 0

  function scheduleSend(wait: number) {
    clearTimeout(timer)
    if (!hasNothingToSend()) timer = setTimeout(flushPendingChanges, Math.max(0, wait))
  }

  const isModuleHidden = (code: ModuleCode) => hidden.value.has(code)

  function setModuleHidden(code: ModuleCode, isHidden: boolean) {
    if (!scope || isHidden === isModuleHidden(code)) return
    update({ ...folds.value, changes: { ...folds.value.changes, [code]: isHidden }, changedAt: now().getTime() })
  }

  /** Sends the changes at once, without waiting for the ten seconds. */
  async function flushPendingChanges() {
    if (!hasNothingToSend()) await (sending ??= send().finally(() => { sending = undefined }))
  }

  /**
   * Loads the codes of the folded cards from the server. Each update that is sent replaces all codes on the server,
   * so it must include changes from the user's other phones. While the app is in the background, nothing is loaded.
   */
  async function fetchKnownCodes() {
    const codes = inFront.value ? await apiGet('admin/app/module/hide', readFoldedCodes).catch(() => undefined) : undefined
    return codes ?? folds.value.known
  }

  async function send() {
    const [owner, sent] = [scope, folds.value.changes]
    const known = await fetchKnownCodes()
    if (owner !== scope) return
    const codes = new Set(getFoldedCodes({ ...folds.value, known, changes: sent }))
    const moduleList = moduleCodes.map(moduleCode => ({ moduleCode, hideFlag: codes.has(moduleCode) ? 1 : 0 }))
    sends++
    try {
      await apiPost({ url: 'admin/app/module/hide/batch', data: { moduleList } })
      if (owner === scope) update({ ...folds.value, known: [...codes], changes: getChangesSince(folds.value.changes, sent) })
    } catch (error) {
      console.warn('[home] The folds could not be sent', error)
      if (owner === scope) scheduleSend(sendDelay)
    }
  }

  /** Loads which cards the user has folded on other phones. */
  async function initialize() {
    if (!scope || now().getTime() - fetchedAt < shortestRefetch) return
    fetchedAt = now().getTime()
    const [owner, sendsBefore] = [scope, sends]
    try {
      const known = await apiGet('admin/app/module/hide', readFoldedCodes)
      // A reply is ignored if an update was sent after its request, since the reply doesn't contain this update.
      const isCurrent = owner === scope && sends === sendsBefore && !sending
      if (known && isCurrent) update({ ...folds.value, known })
    } catch (error) {
      console.warn('[home] The folds could not be loaded', error)
    }
  }

  onSessionEnd(reset)
  beforeLogout(flushPendingChanges)

  watch(() => system.sessionInfo, user => {
    if (!user || scope) return
    scope = `${user.tenantId}:${user.userId}`
    fetchedAt = 0
    update(readStoredFolds(scope))
    void initialize()
  }, { immediate: true, flush: 'sync' })

  watch(inFront, front => { void (front ? initialize() : flushPendingChanges()) })

  return { isModuleHidden, setModuleHidden, initialize, flushPendingChanges }
})

/** Returns the changes that the user has made after `sent` was sent. */
function getChangesSince(changes: Folds['changes'], sent: Folds['changes']): Folds['changes'] {
  return Object.fromEntries(Object.entries(changes).filter(([code, isHidden]) => sent[code as ModuleCode] !== isHidden))
}

import { defineStore } from 'pinia'
import { shallowRef } from 'vue'
import { apiGet, oneOrMoreOf, packagesOnIOS } from '@/core'
import { isIOS, now, storage } from '@/platform'
import { isLoadable } from './check'
import { cooldown } from './cooldown'
import { wgtLog } from './log'
import { findWaiting, keepWaiting, removeLeftovers } from './onPhone'
import type { Update } from './update'
import { isForced, isNewer, isPackage, ownPlatform, readVersion, type AppVersionInfo } from './version'

const askEvery = 5 * 60_000

/** The last response about updates. It is used when the app starts without a connection. */
interface UpdateState {
  hasNewVersion: boolean
  latest: AppVersionInfo | null
  /** The time of the response, in milliseconds since 1970. */
  lastCheckedAt: number
}
const storedUnder = 'zel-app-update-state'

/** The new version that is offered, loaded or installed. */
export const useUpdateStore = defineStore('updates', () => {
  const current = shallowRef<Update>()
  let askedAt = 0
  let looking: Promise<void> | undefined

  const isShown = () => current.value !== undefined && current.value.state.step !== 'over'

  async function show(version: AppVersionInfo) {
    const waiting = await findWaiting(isPackage(version) ? 'package' : 'installer')
    const isSame = waiting?.version.versionName === version.versionName
    const { createUpdate } = await import('./update') // Few starts need this module, so it loads on demand.
    if (!isShown()) current.value = createUpdate(version, isSame ? waiting : undefined)
  }

  /** Offers the newest version. Returns whether there is one. */
  async function offerNewest() {
    const [newest] = await getNewer()
    if (newest) await show(newest)
    return newest !== undefined
  }

  /** Looks for new versions. Shows a forced update, and loads packages in the background. */
  function look() {
    looking ??= lookForNew().catch(error => console.warn('[WGT]', error)).finally(() => { looking = undefined })
    return looking
  }

  async function lookForNew() {
    if (isShown()) return
    const waiting = await findWaiting('package')
    if (waiting) return show(waiting.version)
    if (now().getTime() - askedAt < askEvery) return

    await removeLeftovers()
    const newer = await getNewer().catch(async error => {
      const forced = await getKeptForced()
      if (forced) await show(forced)
      throw error
    })
    askedAt = now().getTime()
    const forced = newer.find(isForced)
    const unforced = newer.find(isPackage)
    if (forced && (isLoadable(forced) || isFirstMention(forced))) await show(forced)
    else if (unforced && !cooldown.minutesLeft()) await loadQuietly(unforced)
  }

  async function loadQuietly(version: AppVersionInfo) {
    try {
      const { download } = await import('./download')
      const path = await download(version, { onPercent() {}, signal: new AbortController().signal })
      keepWaiting('package', { version, path, retryCount: 0 })
    } catch {
      return cooldown.start()
    }
    wgtLog.info(`${version.versionName} 已在后台下载`)
    await show(version)
  }

  return { current, offerNewest, look }
})

/**
 * Returns the versions that are newer than the installed ones. An installer comes before a package, since it contains
 * everything.
 */
async function getNewer() {
  const latest = await apiGet({ url: 'admin/appVersion/latest', params: { platform: ownPlatform } }, oneOrMoreOf(readVersion)) ?? []
  const areNewer = await Promise.all(latest.map(isNewer))
  const newer = latest
    .filter((version, place) => areNewer[place] && !(isIOS && isPackage(version) && !packagesOnIOS))
    .sort((a, b) => Number(isPackage(a)) - Number(isPackage(b)))
  const kept = newer.find(isForced) ?? newer[0] ?? null
  storage.set(storedUnder, { hasNewVersion: kept !== null, latest: kept, lastCheckedAt: now().getTime() } satisfies UpdateState)
  return newer
}

/** Returns the forced version of the last response about updates, if it is newer than the installed one. */
async function getKeptForced() {
  const { latest } = storage.get<UpdateState>(storedUnder) ?? {}
  return latest && isForced(latest) && isLoadable(latest) && await isNewer(latest) ? latest : undefined
}

const mentionedUnder = 'zel-unloadable-version'

/** Whether the user hears for the first time of a forced version that the app can't load. */
function isFirstMention({ versionName }: AppVersionInfo) {
  const isFirst = storage.get(mentionedUnder) !== versionName
  storage.set(mentionedUnder, versionName)
  return isFirst
}

import { storage } from '@/platform'

/** What a developer can switch on for one phone. `turn` gives whether the choice will last. */
const switchUnder = (key: string, on: string | true = true) => ({
  isOn: () => storage.get(key) === on,
  turn: (next: boolean) => next ? storage.set(key, on) : storage.remove(key),
})

export const debugMode = switchUnder('zel-app-debug-mode', 'enabled')
export const quickLogin = switchUnder('zel-quick-login-enabled')
export const hiddenFeatures = switchUnder('zel-hidden-features-unlocked')

const envUnder = 'zel-env-override'

/** Which back end the app talks to, where a developer has chosen. */
export const envOverride = {
  get: () => storage.get<'prod' | 'test'>(envUnder),
  set: (env: 'prod' | 'test') => storage.set(envUnder, env),
}
/** Debug mode lasts from one start of the app to the next. */
export const isAppDebugEnabled = debugMode.isOn()

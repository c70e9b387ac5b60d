import { storage } from '@/platform'

/** A switch that developers set on this phone. `turn` returns whether the phone could store the new state. */
const switchUnder = (key: string, on: string | true = true) => ({
  isOn: () => storage.get(key) === on,
  turn: (next: boolean) => next ? storage.set(key, on) : storage.remove(key),
})

export const debugMode = switchUnder('zel-app-debug-mode', 'enabled')
export const quickLogin = switchUnder('zel-quick-login-enabled')
export const hiddenFeatures = switchUnder('zel-hidden-features-unlocked')

const envUnder = 'zel-env-override'

/** The back end that a developer has chosen on this phone. */
export const envOverride = {
  get: () => storage.get<'prod' | 'test'>(envUnder),
  set: (env: 'prod' | 'test') => storage.set(envUnder, env),
}
/** Whether debug mode is on. It is read once, when the app starts. */
export const isAppDebugEnabled = debugMode.isOn()

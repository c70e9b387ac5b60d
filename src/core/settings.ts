import { backEndOfShell, launchParams } from '@/platform'
import { envOverride } from './developer'

/** The settings file is `.env`; each of its lines is explained there. */
const env = import.meta.env

type Env = 'prod' | 'test'
const isEnv = (name: unknown): name is Env => name === 'prod' || name === 'test'
const builtIn = (name: Env): string => (name === 'test' ? env.VITE_API_TEST : env.VITE_API_PRODUCTION) || ''

export let isTestEnv = false

/** Whether there is a test back end to switch to. */
export const hasTestEnv = builtIn('test') !== ''

/** Scheme and host of the back end; empty when it is the host that serves the app. */
export let apiBaseUrl = builtIn('prod')

/**
 * Finds out which back end the app belongs to, before its first request. A developer's choice on the phone wins over an
 * app that hosts this one in a page, and that over the phone shell.
 */
export async function chooseBackEnd() {
  const { embedded, source, env: hosted } = launchParams()
  const chosen = [envOverride.get(), (embedded || source) && hosted].find(isEnv)
  const shell = chosen ? undefined : await backEndOfShell()
  const name = chosen ?? (isEnv(shell?.env) ? shell.env : 'prod')
  isTestEnv = name === 'test'
  apiBaseUrl = shell?.apiBaseUrl ?? builtIn(name)
}

export const clients = { own: env.VITE_CLIENT, sso: env.VITE_SSO_CLIENT }
export const passwordKey = env.VITE_PASSWORD_KEY

/** Ways to sign in beside the password, where the back end is ready for them. */
export const mobileLogin = env.VITE_MOBILE_LOGIN === 'true'
export const wechatLogin = env.VITE_WECHAT_LOGIN === 'true'

/** Where new versions of the app may come from, beside the back end. */
export const updateOrigins: string[] = env.VITE_UPDATE_ORIGINS.split(/\s+/).filter(Boolean)

/** The game that testers find on their home. */
export const miniGameWebUrl = (): string => env.VITE_MINI_GAME || `${apiBaseUrl}/api/game`

/** What the phone shell that hosts the app brings along; a browser has neither. */
export const nativeCamera = env.VITE_NATIVE_CAMERA === 'true'
export const nativeVideoPlayer = env.VITE_NATIVE_VIDEO_PLAYER === 'true'

/** Whether iPhones renew the app's own files without their store. */
export const packagesOnIOS = env.VITE_PACKAGES_ON_IOS === 'true'

import { backEndOfShell, launchParams } from '@/platform'
import { envOverride } from './developer'

/** The settings in `.env`, which explains each of them. */
const env = import.meta.env

type Env = 'prod' | 'test'
const isEnv = (name: unknown): name is Env => name === 'prod' || name === 'test'
const builtIn = (name: Env): string => (name === 'test' ? env.VITE_API_TEST : env.VITE_API_PRODUCTION) || ''

export let isTestEnv = false

/** Whether a developer can switch to a test back end. */
export const hasTestEnv = builtIn('test') !== ''

/** Scheme and host of the back end. Empty if the back end serves the app's own files, too. */
export let apiBaseUrl = builtIn('prod')

/** Adds the host of the back end to an address that has none, such as the one of a user's picture. */
export const onBackEnd = (address: string) => address.replace(/^\/(?!\/)/, `${apiBaseUrl}/`)

/**
 * Chooses the back end before the first request: the one that a developer has set on this phone, else the one named
 * by an app that embeds this one, else the one of the phone shell.
 */
export async function chooseBackEnd() {
  const { embedded, source, env: hosted } = launchParams()
  const chosen = [envOverride.get(), (embedded || source) && hosted].find(isEnv)
  const shell = chosen ? undefined : await backEndOfShell()
  const name = chosen ?? (isEnv(shell?.env) ? shell.env : 'prod')
  isTestEnv = name === 'test'
  apiBaseUrl = (shell?.apiBaseUrl ?? builtIn(name)).replace(/\/$/, '')
}

export const clients = { own: env.VITE_CLIENT, sso: env.VITE_SSO_CLIENT }
export const passwordKey = env.VITE_PASSWORD_KEY

/** Ways to sign in besides the password: an SMS code and WeChat. */
export const mobileLogin = env.VITE_MOBILE_LOGIN === 'true'
export const wechatLogin = env.VITE_WECHAT_LOGIN === 'true'

/** Hosts from which updates may be loaded, besides the back end. */
export const updateOrigins: string[] = env.VITE_UPDATE_ORIGINS.split(/\s+/).filter(Boolean)

/** Adds the host of the pictures of cotton bales to their address. Without such a host, they are on the back end. */
export const onPictureHost = (address: string) => address.replace(/^\/(?!\/)/, `${env.VITE_BALE_PICTURES.replace(/\/$/, '')}/`)

/** The address of the game on the home page of testers. */
export const miniGameWebUrl = (): string => env.VITE_MINI_GAME || `${apiBaseUrl}/api/game`

/** Whether the phone shell has a camera and a video player of its own. A browser has neither. */
export const nativeCamera = env.VITE_NATIVE_CAMERA === 'true'
export const nativeVideoPlayer = env.VITE_NATIVE_VIDEO_PLAYER === 'true'

/** Whether iPhones can install packages, which update the app without the store. */
export const packagesOnIOS = env.VITE_PACKAGES_ON_IOS === 'true'

import { envOverride } from './developer'

/** The settings file is `.env`; each of its lines is explained there. */
const env = import.meta.env

export const isTestEnv = envOverride.get() === 'test'

/** Scheme and host of the back end; empty when it is the host that serves the app. */
export const apiBaseUrl: string = (isTestEnv ? env.VITE_API_TEST : env.VITE_API_PRODUCTION) || ''

export const clients = { own: env.VITE_CLIENT, sso: env.VITE_SSO_CLIENT }
export const passwordKey = env.VITE_PASSWORD_KEY

/** Ways to sign in beside the password, where the back end is ready for them. */
export const mobileLogin = env.VITE_MOBILE_LOGIN === 'true'
export const wechatLogin = env.VITE_WECHAT_LOGIN === 'true'

/** Where new versions of the app may come from, beside the back end. */
export const updateOrigins: string[] = env.VITE_UPDATE_ORIGINS.split(/\s+/).filter(Boolean)

/** The game that testers find on their home. */
export const miniGameWebUrl: string = env.VITE_MINI_GAME || `${apiBaseUrl}/api/game`

/** What the phone shell that hosts the app brings along; a browser has neither. */
export const nativeCamera = env.VITE_NATIVE_CAMERA === 'true'
export const nativeVideoPlayer = env.VITE_NATIVE_VIDEO_PLAYER === 'true'

import { storage } from '@/platform'

export { version as appVersion } from '../../package.json'

/** The settings file is `.env`; each of its lines is explained there. */
const env = import.meta.env

/** Developers can send a phone to the test back end. */
const chosen = storage.get('zel-env-override')

export const isTestEnv = chosen === 'test'
export const isProductionEnv = !isTestEnv

/** Scheme and host of the back end; empty when it is the host that serves the app. */
export const apiBaseUrl: string = (isTestEnv ? env.VITE_API_TEST : env.VITE_API_PRODUCTION) || ''

export const clients = { own: env.VITE_CLIENT, sso: env.VITE_SSO_CLIENT }
export const passwordKey = env.VITE_PASSWORD_KEY

/** What the phone shell that hosts the app brings along; a browser has neither. */
export const nativeCamera = env.VITE_NATIVE_CAMERA === 'true'
export const nativeVideoPlayer = env.VITE_NATIVE_VIDEO_PLAYER === 'true'

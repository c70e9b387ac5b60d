/**
 * Adds the app's own build variables to Vite's type of `import.meta.env`. The values are strings,
 * so even 'false' counts as true in a condition.
 */
interface ImportMetaEnv {
  readonly VITE_API_PRODUCTION: string
  readonly VITE_API_TEST: string
  readonly VITE_CLIENT: string
  readonly VITE_SSO_CLIENT: string
  readonly VITE_PASSWORD_KEY: string
  readonly VITE_MOBILE_LOGIN: string
  readonly VITE_WECHAT_LOGIN: string
  readonly VITE_UPDATE_ORIGINS: string
  readonly VITE_BALE_PICTURES: string
  readonly VITE_MINI_GAME: string
  readonly VITE_NATIVE_CAMERA: string
  readonly VITE_NATIVE_VIDEO_PLAYER: string
  readonly VITE_PACKAGES_ON_IOS: string
}

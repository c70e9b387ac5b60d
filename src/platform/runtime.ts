import { version as builtVersion } from '../../package.json'
import { storage } from './storage'

/**
 * The phone shell that runs the app. It renews itself by an installer, and the app's own files by a package.
 * In a plain browser a stand-in notes the versions that it was given.
 */
interface Runtime {
  versions(): { shell: string, resources: string }
  installPackage(path: string, version: string): Promise<unknown>
  /** Hands the installer to the phone, which asks the user. */
  installShell(path: string, version: string): Promise<unknown>
  /** Whether the phone takes installers from the app. */
  mayInstall(): boolean
  openInstallSettings(): void
  clearCache(): Promise<unknown>
  quit(): void
  /** A code by which the back end learns who the user is in WeChat; nothing when he refuses. */
  askWechat(): Promise<string | undefined>
}

declare global {
  interface Window { zelRuntime?: Runtime }
}

export const runtime = (): Runtime => window.zelRuntime ?? browserRuntime

const notedUnder = { shell: 'installed-shell', resources: 'installed-resources' }

const browserRuntime: Runtime = {
  versions: () => ({
    shell: storage.get<string>(notedUnder.shell) ?? builtVersion,
    resources: storage.get<string>(notedUnder.resources) ?? builtVersion,
  }),
  async installPackage(_, version) {
    storage.set(notedUnder.resources, version)
  },
  async installShell(_, version) {
    storage.set(notedUnder.shell, version)
    setTimeout(() => location.reload(), 1500)
  },
  mayInstall: () => true,
  openInstallSettings() {},
  async clearCache() {},
  async askWechat() { return undefined },
  /** Leaves for where the user came from; a tab without a past stays open. */
  quit: () => history.go(-(history.state?.depth ?? 0) - 1),
}

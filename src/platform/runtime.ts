import { shallowRef } from 'vue'
import { version as builtVersion } from '../../package.json'
import { browserFiles } from './browserFiles'
import { partOfShell } from './shell'
import { storage } from './storage'

/**
 * The phone shell: the installed app that shows these pages. An installer updates the shell itself, a package updates
 * only the files of these pages. In a browser, a stand-in only records the versions.
 */
export interface Runtime {
  versions(): Versions
  files: ShellFiles
  installPackage(path: string, version: string): Promise<unknown>
  /** Passes the installer of a new phone shell to the phone, which asks the user to confirm. */
  installShell(path: string, version: string): Promise<unknown>
  /** Whether the phone's settings let the app start installers. */
  mayInstall(): boolean
  openInstallSettings(): void
  /** Opens the app's permissions in the phone's settings. */
  openAppSettings(): void
  clearCache(): Promise<unknown>
  /** Saves a picture to the phone's album. */
  savePicture(picture: Blob): Promise<unknown>
  quit(): void
  /** Asks WeChat for a code by which the back end recognises the user. Undefined if the user refuses. */
  askWechat(): Promise<string | undefined>
}

/** The versions of the phone shell and of the app's files in it. */
interface Versions { shell: string, resources: string }

/** Files on the phone. A path begins with one of the app's folders, "_doc/" or "_downloads/", with "file://" or with "/". */
export interface ShellFiles {
  /** Returns undefined if the file doesn't exist. */
  read(path: string): Promise<Blob | undefined>
  write(path: string, content: Blob): Promise<unknown>
  remove(path: string): Promise<unknown>
  /** Returns the files of a folder and its subfolders. */
  list(folder: string): Promise<{ path: string, size: number }[]>
  /** Returns an address under which the page can show the file. */
  addressOf(path: string): Promise<string>
}

declare global {
  interface Window { zelRuntime?: Runtime }
}

export const runtime = async (): Promise<Runtime> => await partOfShell('zelRuntime') ?? browserRuntime

const versions = shallowRef<Versions>()

/** The installed versions, for display. Empty until the phone shell has answered. */
export function installedVersions(): Versions {
  if (!versions.value) void runtime().then(shell => { versions.value = shell.versions() })
  return versions.value ?? { shell: '', resources: '' }
}

const notedUnder = { shell: 'installed-shell', resources: 'installed-resources' }

const browserRuntime: Runtime = {
  versions: () => ({
    shell: storage.get<string>(notedUnder.shell) ?? builtVersion,
    resources: storage.get<string>(notedUnder.resources) ?? builtVersion,
  }),
  files: browserFiles,
  async installPackage(_, version) {
    storage.set(notedUnder.resources, version)
  },
  async installShell(_, version) {
    storage.set(notedUnder.shell, version)
    setTimeout(() => location.reload(), 1500)
  },
  mayInstall: () => true,
  openInstallSettings() {},
  openAppSettings() {},
  async clearCache() {},
  async askWechat() { return undefined },
  async savePicture(picture) {
    const href = URL.createObjectURL(picture)
    Object.assign(document.createElement('a'), { href, download: 'picture.jpg' }).click()
    setTimeout(() => URL.revokeObjectURL(href), 10_000)
  },
  /** Leaves the app. A tab without a history stays open. */
  quit: () => history.go(-(history.state?.depth ?? 0) - 1),
}

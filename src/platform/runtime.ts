import { shallowRef } from 'vue'
import { version as builtVersion } from '../../package.json'
import { browserFiles } from './browserFiles'
import { partOfShell } from './shell'
import { storage } from './storage'

/**
 * The phone shell that runs the app. It updates itself by an installer, and the app's files by a package. In a
 * browser a stand-in only records the versions.
 */
export interface Runtime {
  versions(): Versions
  files: ShellFiles
  installPackage(path: string, version: string): Promise<unknown>
  /** Passes the installer to the phone, which asks the user. */
  installShell(path: string, version: string): Promise<unknown>
  /** Whether the phone allows installers from the app. */
  mayInstall(): boolean
  openInstallSettings(): void
  /** Opens the app's permissions in the phone's settings. */
  openAppSettings(): void
  clearCache(): Promise<unknown>
  /** Saves a picture to the phone's album. */
  savePicture(picture: Blob): Promise<unknown>
  quit(): void
  /** A code that identifies the user in WeChat to the back end. Undefined when the user refuses. */
  askWechat(): Promise<string | undefined>
}

/** Versions of the shell and of the app's files in it. */
interface Versions { shell: string, resources: string }

/** Files on the phone. Paths are those of the shell: in the app's folders "_doc/" and "_downloads/", "file://…" or absolute. */
export interface ShellFiles {
  /** Undefined when the file doesn't exist. */
  read(path: string): Promise<Blob | undefined>
  write(path: string, content: Blob): Promise<unknown>
  remove(path: string): Promise<unknown>
  /** The files of a folder and its subfolders. */
  list(folder: string): Promise<{ path: string, size: number }[]>
  /** An address under which the page can show the file. */
  addressOf(path: string): Promise<string>
}

declare global {
  interface Window { zelRuntime?: Runtime }
}

export const runtime = async (): Promise<Runtime> => await partOfShell('zelRuntime') ?? browserRuntime

const versions = shallowRef<Versions>()

/** The installed versions, for display. Empty until the shell has answered. */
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

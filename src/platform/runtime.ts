import { shallowRef } from 'vue'
import { version as builtVersion } from '../../package.json'
import { browserFiles } from './browserFiles'
import { partOfShell } from './shell'
import { storage } from './storage'

/**
 * The phone shell that runs the app. It renews itself by an installer, and the app's own files by a package.
 * In a plain browser a stand-in notes the versions that it was given.
 */
export interface Runtime {
  versions(): Versions
  files: ShellFiles
  installPackage(path: string, version: string): Promise<unknown>
  /** Hands the installer to the phone, which asks the user. */
  installShell(path: string, version: string): Promise<unknown>
  /** Whether the phone takes installers from the app. */
  mayInstall(): boolean
  openInstallSettings(): void
  /** Opens the page of the phone's settings that lists what the app may use. */
  openAppSettings(): void
  clearCache(): Promise<unknown>
  /** Puts a picture into the phone's album. */
  savePicture(picture: Blob): Promise<unknown>
  quit(): void
  /** A code by which the back end learns who the user is in WeChat; nothing when the user refuses. */
  askWechat(): Promise<string | undefined>
}

/** Of the shell itself, and of the app's own files in it. */
interface Versions { shell: string, resources: string }

/**
 * The files of the phone. Paths are the shell's own: in the app's folders "_doc/" and "_downloads/", "file://…" or
 * absolute ones.
 */
export interface ShellFiles {
  /** Nothing when there is no such file. */
  read(path: string): Promise<Blob | undefined>
  write(path: string, content: Blob): Promise<unknown>
  remove(path: string): Promise<unknown>
  /** The files of a folder and of those below it. */
  list(folder: string): Promise<{ path: string, size: number }[]>
  /** An address under which the page can show the file. */
  addressOf(path: string): Promise<string>
}

declare global {
  interface Window { zelRuntime?: Runtime }
}

export const runtime = async (): Promise<Runtime> => await partOfShell('zelRuntime') ?? browserRuntime

const versions = shallowRef<Versions>()

/** For pages that show them: empty texts until the shell is there. */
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
  /** Leaves for where the user came from; a tab without a past stays open. */
  quit: () => history.go(-(history.state?.depth ?? 0) - 1),
}

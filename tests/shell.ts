/*
 * Keeps the shell's state in the test's process and gives the page two objects, `zelRuntime` and
 * `zelSupport`, that reach it through exposed functions. Files cross that border as base64 text.
 * The returned map and lists are the live ones, so a test can add files or read what was installed
 * later on.
 */
import type { Page } from '@playwright/test'

interface Options {
  /** Milliseconds after which the phone shell adds its functions to the page. */
  late?: number
  versions?: { shell: string, resources: string }
  /** The result of the phone's camera: the path of a photo, or an error. */
  camera?: { path: string } | { refusal: string }
  /** The path to which the phone shell downloads installers itself. By default it can't download them. */
  installerPath?: string
}

/**
 * Simulates the phone shell around the app. Its files are kept apart from the browser's storage, so that code which
 * confuses the two finds nothing.
 */
export async function addShell(page: Page, { late = 0, versions = { shell: '0.1.0', resources: '0.1.0' }, camera, installerPath }: Options = {}) {
  // Keys are whole paths; there are no folders. Listing "a" finds "a/b.jpg" but not "ab.jpg".
  const files = new Map<string, Buffer>()
  const installed: string[] = []
  const settings: string[] = []
  const phone = page.context()
  await phone.exposeFunction('shellFile', (action: 'read' | 'write' | 'remove' | 'list', path: string, content = '') => {
    if (action === 'write') files.set(path, Buffer.from(content, 'base64'))
    if (action === 'remove') files.delete(path)
    if (action === 'list') return [...files].filter(([name]) => name.startsWith(`${path}/`)).map(([name, { length }]) => ({ path: name, size: length }))
    // An unknown path gives undefined but an empty file gives "", which `read` below must tell
    // apart.
    return files.get(path)?.toString('base64')
  })
  await phone.exposeFunction('shellInstall', (path: string, version: string) => {
    // The error rejects the promise in the page, and no version is recorded.
    if (!files.has(path)) throw new Error(`parse error: no file ${path}`)
    installed.push(version)
  })
  await phone.exposeFunction('shellSettings', (place: string) => { settings.push(place) })

  // Playwright sends this function to the page as text, so it can use only its argument and what
  // the page has.
  await phone.addInitScript(({ late, versions, camera, installerPath }) => {
    type Native = (...values: unknown[]) => Promise<never>
    const { shellFile, shellInstall, shellSettings } = window as unknown as Record<string, Native>
    const bytesOf = (content: Blob) => new Promise<string>(resolve => {
      const reader = new FileReader()
      // A data URL has its base64 text after the comma: "data:image/png;base64,AAEC" gives "AAEC".
      reader.onload = () => resolve(String(reader.result).split(',')[1] ?? '')
      reader.readAsDataURL(content)
    })
    const read = async (path: string) => {
      const content: string | undefined = await shellFile!('read', path)
      return content === undefined ? undefined : new Blob([Uint8Array.from(atob(content), letter => letter.charCodeAt(0))], { type: 'image/jpeg' })
    }
    function arrive() {
      window.zelRuntime = {
        versions: () => versions,
        files: {
          read,
          write: async (path, content) => shellFile!('write', path, await bytesOf(content)),
          remove: path => shellFile!('remove', path),
          list: folder => shellFile!('list', folder),
          addressOf: async path => URL.createObjectURL((await read(path))!),
        },
        installPackage: (path, version) => shellInstall!(path, version),
        installShell: (path, version) => shellInstall!(path, version),
        mayInstall: () => true,
        openInstallSettings: () => void shellSettings!('install'),
        openAppSettings: () => void shellSettings!('app'),
        clearCache: async () => {},
        savePicture: async () => {},
        quit() {},
        askWechat: async () => undefined,
      }
      window.zelSupport = {
        syscall0ByJs({ magic, complete }) {
          const later = (reply: Parameters<typeof complete>[0]) => {
            // The reply comes in a later task, so the caller has the returned object before
            // `complete` runs.
            setTimeout(() => complete(reply))
            return { recognized: true, async: true }
          }
          if (magic === 430) return later({ ok: true, data: true })
          if (magic === 431) return later({ ok: true, data: true })
          // Without `installerPath`, this call and the next fall through to the unrecognized
          // answer at the end.
          if (magic === 601 && installerPath) return later({ ok: true, data: 1 })
          if (magic === 602 && installerPath) return later({ ok: true, data: { status: 'completed', filePath: installerPath } })
          if (magic === 700 && camera) return later('path' in camera ? { ok: true, data: camera } : { ok: false, msg: camera.refusal })
          return { recognized: false, async: false }
        },
      }
    }
    // Without a delay, the objects exist before the page's own scripts run. With one, the app
    // starts without them.
    if (late) setTimeout(arrive, late)
    else arrive()
  }, { late, versions, camera, installerPath })
  // Init scripts run only in documents loaded after they were added, so an open page needs a new
  // start.
  await page.reload()
  return { files, installed, settings }
}

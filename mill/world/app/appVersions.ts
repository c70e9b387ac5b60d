import { createHash } from 'node:crypto'
import { defineEntity, type World } from '../../world'

interface AppVersion {
  versionName: string
  /** 1 forces every user to install the update. */
  updateType: number
  updateLog: string
  /** 0 for Android and HarmonyOS, 1 for iOS. */
  platform: number
  packageType: 'app' | 'wgt'
  fileName: string
  fileUrl: string
  fileSize: number
  digest: string
}

export const versions = defineEntity(() => ({ offered: [] as AppVersion[], files: new Map<string, Buffer>() }))

const sizes = { app: 11 * 1024 * 1024, wgt: 300_000 }

/**
 * Offers a new version of the app. Fields of `record` replace the computed ones, so that tests can also offer a
 * faulty version.
 */
export function publish(world: World, { packageType = 'app', versionName, ...record }: Partial<AppVersion> & { versionName: string }) {
  const { offered, files } = versions(world)
  const fileName = `mill-app_${versionName}.${packageType === 'wgt' ? 'wgt' : 'apk'}`
  const bytes = Buffer.alloc(sizes[packageType], `${fileName}\n`)
  files.set(fileName, bytes)
  offered.unshift({
    versionName,
    packageType,
    updateType: 0,
    updateLog: '',
    platform: 0,
    fileName,
    fileUrl: `/api/admin/appVersion/file/${fileName}`,
    fileSize: bytes.length,
    digest: createHash('sha256').update(bytes).digest('hex'),
    ...record,
  })
}

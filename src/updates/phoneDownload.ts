import { syscall } from '@/platform'
import { t } from '@/texts'
import { wgtLog } from './log'
import type { AppVersionInfo } from './version'

export interface Progress {
  onPercent: (percent: number) => void
  signal: AbortSignal
}

interface Status { status?: string, filePath?: string, reason?: string, progress?: number }

/**
 * Downloads an installer with the phone's own download manager, which continues in the background. Returns undefined
 * if the phone has none.
 */
export async function downloadByPhone(address: string, version: AppVersionInfo, { onPercent, signal }: Progress) {
  const id = await start(address, version)
  if (!id) return undefined

  for (;;) {
    await new Promise(resolve => setTimeout(resolve, 500))
    if (signal.aborted) {
      await syscall(603, id)
      throw new Error('cancelled')
    }
    const { status, filePath, reason, progress = 0 } = await ask(id)
    onPercent(progress)
    if (status === 'completed' && filePath) return filePath
    if (status === 'completed' || status === 'cancelled' || status === 'failed') {
      wgtLog.error(`下载失败: ${status} ${reason ?? ''}`)
      throw new Error(t(status === 'cancelled' ? 'me_module.downloadCancelled' : 'me_module.networkErrorRetry'))
    }
  }
}

async function start(address: string, { versionName }: AppVersionInfo) {
  try {
    const id = Number(await syscall(601, address, `update_${versionName}.apk`, `Tessaro Update v${versionName}`))
    return id > 0 ? id : undefined
  } catch {
    return undefined
  }
}

async function ask(id: number): Promise<Status> {
  try {
    const reply = await syscall<Status | string | undefined>(602, id)
    return (typeof reply === 'string' ? JSON.parse(reply) : reply) ?? {}
  } catch {
    return {} // The phone's answer couldn't be read, but the download goes on. Later answers may be readable.
  }
}

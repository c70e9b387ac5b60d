/*
 * Copies log entries as text, with a blank line between them, and reports the outcome in a toast.
 */
import { copyText, showToast } from '@/platform'
import { toText, type LogEntry } from './entry'

export async function copyEntries(entries: readonly LogEntry[]) {
  if (!entries.length) return showToast('暂无日志')
  try {
    await copyText(entries.map(toText).join('\n\n'))
    showToast('已复制到剪贴板', { icon: 'success' })
  } catch {
    showToast('复制失败')
  }
}

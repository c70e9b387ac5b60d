/*
 * Turns facts about the phone, the app, its open pages and its storage into log entries, so that
 * they have the same form as logged events. Both functions read the state anew at each call.
 */
import { apiBaseUrl, openPages } from '@/core'
import { describePhone, installedVersions, storage } from '@/platform'
import { locale } from '@/texts'
import type { LogEntry } from '../logs/entry'

export function systemInfo(): LogEntry[] {
  const { shell, resources } = installedVersions()
  const pages = openPages.value.map(({ page }, place) => [`[${place}]`, `/${page.path}`])
  return [
    { marks: [], title: '设备信息', details: describePhone() },
    { marks: [], title: '应用信息', details: { 'API 地址': apiBaseUrl || '--', 'App 语言': locale.value, 'App 版本': shell, 'WGT 版本': resources } },
    { marks: [], title: `页面栈 (${pages.length})`, details: Object.fromEntries(pages) },
  ]
}

/** The values in the phone's storage. The log list masks secrets by their keys. */
export const storedItems = (): LogEntry[] => storage.keys().sort().map(key => {
  const value = storage.get(key)
  // Counts two bytes for each character of the JSON text: the value abc has five with its quotes,
  // so it gives 10B.
  return { marks: [sizeOf(String(JSON.stringify(value)).length * 2)], title: key, details: { [key]: value } }
})

/**
 * For example, 1536 gives 1.5KB.
 */
function sizeOf(bytes: number) {
  if (bytes < 1024) return `${bytes}B`
  return bytes < 1024 ** 2 ? `${(bytes / 1024).toFixed(1)}KB` : `${(bytes / 1024 ** 2).toFixed(1)}MB`
}

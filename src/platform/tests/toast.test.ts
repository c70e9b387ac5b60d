/*
 * Tests how long a toast stays when the app is in the background, using fake timers and a ref in
 * place of `inFront`; both tests share that ref, and the first leaves it true.
 */
import type { Ref } from 'vue'
import { afterEach, expect, it, vi } from 'vitest'
import { showToast, toast } from '../feedback/toast'
import { inFront } from '../front'

vi.mock('../front', async () => ({ inFront: (await import('vue')).ref(false) }))

afterEach(() => { vi.useRealTimers() })

it('a message that comes in the background waits for the user\'s return', () => {
  vi.useFakeTimers()
  showToast('提交成功')
  vi.advanceTimersByTime(30 * 60_000)
  ;(inFront as Ref<boolean>).value = true
  vi.advanceTimersByTime(1000)
  expect(toast.value?.text).toBe('提交成功')
  vi.advanceTimersByTime(1000)
  expect(toast.value).toBeUndefined()
})

it('a message that the user has seen doesn\'t appear again after the phone was locked, although that stops all timers', () => {
  vi.useFakeTimers()
  const inFrontNow = inFront as Ref<boolean>
  inFrontNow.value = true
  showToast('操作成功')
  vi.advanceTimersByTime(500)
  inFrontNow.value = false
  // Moves the clock by a minute without firing a timer, so the toast has to go as soon as
  // `inFront` turns true.
  vi.setSystemTime(Date.now() + 60_000)
  inFrontNow.value = true
  expect(toast.value).toBeUndefined()
})

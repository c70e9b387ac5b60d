import type { Ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { showToast, toast } from '../feedback/toast'
import { inFront } from '../front'

vi.mock('../front', async () => ({ inFront: (await import('vue')).ref(false) }))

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

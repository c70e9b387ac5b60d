/*
 * Fills in the form for a new note but doesn't send it, so callers choose when to submit and can
 * find the note by the exported problem text.
 */
import type { Page } from '@playwright/test'
import { answer, choosePhoto, onTop, tap } from '../../../../tests/touch'

export const problem = '左侧第3锭异响，请继续观察'

export async function fillNote(phone: Page) {
  await onTop(phone).getByText('请选择或搜索机台号').tap()
  await answer(phone, '7')
  await onTop(phone).getByPlaceholder('请输入或语音说出您的问题...').fill(problem)
  await tap(phone, '预警')
  await choosePhoto(phone, '相册选图片/视频')
}

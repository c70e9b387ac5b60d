/*
 * Takes a user through a questionnaire: the list, two rejected attempts, a valid one, and the page
 * that shows the given answers. The steps for filling in and sending come from the form samples.
 */
import { expect, test } from '../../../../tests/fixture'
import { onTop } from '../../../../tests/touch'
import forms from './forms'

test('a questionnaire with all kinds of questions can be answered once, and read again', async ({ world, signIn }) => {
  const phone = await signIn('xswxg', { at: 'mod/mylife/survey' })
  const page = onTop(phone)
  // Some back ends refuse to send answers that don't exist yet.
  const mend = world.switches.fail('questionnaireAnswer', '未找到答卷')
  await expect(page.getByRole('button', { name: '宿舍热水使用反馈' })).toContainText('可再次填写')
  await page.getByRole('button', { name: '食堂满意度调查' }).tap()
  const { fill, send } = forms.questionnaire

  // Sends the empty form first, so the message has to name the first required question.
  await send(phone)
  await expect(phone.getByText('请完成第1题')).toBeVisible()
  // Ends the refusal before anything is sent, because the page has to read the stored answers
  // later.
  mend()
  await fill(phone)
  // 9 lies outside the range from 0 to 7, so faultOf returns the message with the question's
  // place, 4. The 5 below is accepted.
  await page.getByPlaceholder('请输入次数').fill('9')
  await send(phone)
  await expect(phone.getByText('第4题数字范围为0~7')).toBeVisible()
  await page.getByPlaceholder('请输入次数').fill('5')
  await send(phone)

  await expect(page.getByRole('button', { name: '食堂满意度调查' })).toContainText('已填写')
  await page.getByRole('button', { name: '食堂满意度调查' }).tap()
  await expect(page.getByText('您已填写过此问卷，不可重复提交')).toBeVisible()
  await expect(page.getByRole('radio', { checked: true })).toHaveText('B 二食堂')
  // The boxes appear in the order of the options, although C was ticked before A.
  await expect(page.getByRole('checkbox', { checked: true })).toHaveText(['A 面食', 'C 汤类'])
  for (const text of ['4分', '5', '2025-06-17', '抓饭', '多一些水果']) await expect(page.getByText(text, { exact: true })).toBeVisible()
  // This questionnaire can't be repeated, so getSurvey includes the given answers and the page
  // offers no way to send them again.
  await expect(page.getByRole('button', { name: '提交问卷' })).toHaveCount(0)
})

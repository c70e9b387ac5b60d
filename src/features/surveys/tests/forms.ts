/*
 * Fills in and sends one questionnaire, and counts the answers that the back end then holds. The
 * spec for surveys reuses the fill and send steps.
 */
import { expect } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { answer, onTop, tap } from '../../../../tests/touch'

export default {
  questionnaire: {
    user: 'xswxg',
    at: 'mod/mylife/surveyDetail?id=501',
    async fill(phone) {
      const page = onTop(phone)
      await page.getByRole('radio', { name: 'B 二食堂' }).tap()
      await page.getByRole('checkbox', { name: 'C 汤类' }).tap()
      // C is ticked before A on purpose, so the order of the choice differs from that of the
      // options.
      await page.getByRole('checkbox', { name: 'A 面食' }).tap()
      await tap(phone, '4分')
      await page.getByPlaceholder('请输入次数').fill('5')
      await tap(phone, '请选择')
      await answer(phone, '17')
      // Two fields share this placeholder, so they are told apart by position; the exact match
      // leaves out 请输入次数.
      await page.getByPlaceholder('请输入', { exact: true }).first().fill('抓饭')
      await page.getByPlaceholder('请输入', { exact: true }).last().fill('多一些水果')
      // Waits until the picker has closed, so that it can't cover the button that sends the form.
      await expect(phone.getByRole('dialog')).toHaveCount(0)
    },
    send: phone => tap(phone, '提交问卷'),
    path: /questionnaire\/app\/answer$/,
    held: async world =>
      (await phoneOf(world, 'xswxg').get('hostel/questionnaire/app/answer/questionnaireAnswer', { questionnaireId: '501' })).answerList
        .length,
  },
} satisfies FormSamples

/*
 * Describes how a test fills in and sends each form of the roller shop, and how it counts what the
 * simulated mill has stored. `fill` and `send` act on a phone that already shows the form or, for
 * dust cleanings, the home page. `held` asks the back end directly, without the user interface.
 */
import { phoneOf } from '@mill/phone'
import type { FormSamples } from '../../../../tests/forms'
import { answer, homeCard, onTop, tap } from '../../../../tests/touch'

export default {
  'roller anomaly': {
    user: 'pkkxg',
    at: 'mod/roller/submitAbnormal',
    async fill(phone) {
      // The order matters: the processes offered depend on the mill, and the machines on both.
      for (const [label, name] of [['工厂', '纺二厂'], ['工序', '细纱']] as const) {
        await onTop(phone).locator('.row').filter({ hasText: label }).getByRole('button').tap()
        await answer(phone, name)
      }
      await tap(phone, '7')
      await onTop(phone).getByRole('textbox', { name: '请填写异常情况' }).fill('前皮辊缠花严重')
    },
    send: phone => tap(phone, '提交'),
    path: 'rollerLog/save',
    listed: { in: 'rollerLog/list', fields: ['machineNo', 'errorText', 'createTime'] },
    isRepeatable: true,
    // The request names no `workCode`, so it isn't limited to the records of one worker.
    held: async world =>
      (
        await phoneOf(world, 'pkgdz').get('mesmultidata/rollerLog/list', {
          startTime: '2025-06-18 00:00:00',
          endTime: '2025-06-18 23:59:59',
        })
      ).filter(({ errorText }: { errorText: string }) => errorText === '前皮辊缠花严重').length,
  },
  regrind: {
    user: 'pkzzg',
    at: 'mod/roller/submitRegrind?type=1&factoryCode=10020101',
    // The address already names the roller type and the mill, and the date keeps its preset, which
    // `held` expects to be the 18th.
    async fill(phone) {
      await tap(phone, '3')
      // Accepts either kind of input for the diameter. `first` is needed since Playwright refuses
      // to fill when a locator matches several elements.
      await onTop(phone).getByRole('spinbutton').or(onTop(phone).getByRole('textbox', { name: '请填写皮辊直径' })).first().fill('27.4')
      await onTop(phone).getByPlaceholder('请填写皮辊个数').fill('504')
    },
    send: phone => tap(phone, '提交'),
    path: 'rollerRegrindLog/save',
    isRepeatable: true,
    // Counts the marks of machine 3 on 18 June. Without a row for the machine or an entry for the
    // month, the count is 0.
    held: async world =>
      (await phoneOf(world, 'pkzzg').get('mesmultidata/rollerRegrindLog/board', { type: 1, factoryCode: '10020101' }))
        .find(({ machineNo }: { machineNo: string }) => machineNo === '3')
        ?.monthDaysMap[6]?.filter(({ day }: { day: number }) => day === 18).length ?? 0,
  },
  'dust cleaning': {
    user: 'pkgdz',
    at: 'mod/main/home',
    async fill(phone) {
      const card = await homeCard(phone, 'HomeDustCleaningRecord')
      await card.getByRole('button', { name: '提交粉尘记录' }).tap()
      // Waiting starts before the taps that open the chooser, since an event that has already
      // fired would be missed.
      const chooser = phone.waitForEvent('filechooser')
      await phone.getByRole('dialog').getByRole('button', { name: '相册选图片/视频' }).tap()
      await answer(phone, '选择图片')
      await (await chooser).setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await phone.screenshot() })
    },
    send: phone => answer(phone, '确定'),
    path: 'dustCleaningRecord/save',
    listed: { in: 'dustCleaningRecord/list', fields: ['id', 'recordDate'] },
    held: async world => (await phoneOf(world, 'pkgdz').get('mesmultidata/dustCleaningRecord/list', { yearMonth: '2025-06' })).length,
  },
} satisfies FormSamples

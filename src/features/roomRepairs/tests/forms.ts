/*
 * Fills in the form that reports damage in a room and the one that marks it as repaired. As each
 * sample counts its own text in the world, the typed and the counted wording have to be changed
 * together.
 */
import { reports } from '@mill/world/dormitory/repairs'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, onTop, tap } from '../../../../tests/touch'
import { ownRoom } from './samples'

export default {
  'room repair': {
    user: 'xswxg',
    at: world => `mod/mylife/repair?${new URLSearchParams(ownRoom(world))}`,
    async fill(phone) {
      await tap(phone, '卫浴')
      await tap(phone, '自然损坏')
      await onTop(phone).getByPlaceholder('请详细描述故障情况...').fill('水龙头关不紧，一直滴水')
      await addPhoto(phone)
    },
    send: phone => tap(phone, '确定'),
    path: /hostelRepairInfoApp$/,
    listed: { in: 'apartmentPage', fields: ['id', 'repairDesc'] },
    held: world => reports(world).filter(({ text }) => text === '水龙头关不紧，一直滴水').length,
  },
  'mended room': {
    user: 'hqgly_repair',
    at: 'mod/HQGLY/topSection/hotelRepair',
    async fill(phone) {
      await onTop(phone).getByRole('checkbox').first().tap()
      // Opens the sheet for the report ticked before. Everything after this is looked up inside
      // the dialog, because the list stays behind it.
      await tap(phone, '已修复')
      const sheet = phone.getByRole('dialog')
      await sheet.getByRole('button', { name: '集团外' }).tap()
      // The four fields share one placeholder, so each text goes to the field at its own index.
      // The order of the texts has to follow the order of the fields.
      for (const [place, text] of ['宏达维修部', '09972135588', '35', '更换阀芯，不再滴水'].entries())
        await sheet.getByPlaceholder('请输入').nth(place).fill(text)
    },
    send: phone => phone.getByRole('dialog').getByRole('button', { name: '确定' }).tap(),
    path: 'hostelRepairInfo/handle',
    held: world => reports(world).filter(({ mended }) => mended?.result === '更换阀芯，不再滴水').length,
  },
} satisfies FormSamples

/*
 * Fills in two forms as a user would, for the inspection of a room and for a resident's answer to
 * it. Each entry names the user and the address, types the sample, sends it, and counts in the
 * world how often exactly this sample is stored. The texts that are typed and the texts that are
 * counted have to stay the same.
 */
import { inspections } from '@mill/world/dormitory/inspections'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, onTop, tap } from '../../../../tests/touch'
import { firstLeft, withPoints } from './samples'

export default {
  inspection: {
    user: 'hqgly_inspect',
    at: world => `mod/HQGLY/inspection/inspectionCreate?${new URLSearchParams(firstLeft(world))}`,
    async fill(phone) {
      const fields = onTop(phone).getByPlaceholder('请输入')
      await fields.first().fill('阳台堆放杂物')
      await addPhoto(phone)
      await tap(phone, '添加待改项')
      // The locators look the fields up anew at each use. After the first defect is added, the
      // second place is the next defect and the last place the opinion.
      await fields.nth(1).fill('水槽漏水')
      await fields.last().fill('请在三天内清理')
      await onTop(phone).getByPlaceholder('0-100').fill('72')
    },
    send: phone => tap(phone, '提交'),
    path: /hostelInspectApp$/,
    held: world => inspections(world).filter(({ opinion, points }) => opinion === '请在三天内清理' && points.length === 2).length,
  },
  'answer to an inspection': {
    user: 'xswxg',
    at: world => `mod/mylife/roomInspectionDetail?id=${withPoints(world).id}`,
    async fill(phone) {
      await onTop(phone).getByPlaceholder('请输入').fill('阳台已经清理干净')
      await addPhoto(phone)
    },
    send: phone => tap(phone, '确定'),
    path: 'hostelInspectApp/feedback',
    held: world => inspections(world).filter(({ answer }) => answer?.text === '阳台已经清理干净').length,
  },
} satisfies FormSamples

import { writeHandover } from '@mill/world/session/tokens'
import { expect, test } from '../../../../tests/fixture'
import { onTop } from '../../../../tests/touch'
import forms from './forms'

const form = forms['output correction']

test('what a clerk corrects is what the leader of the spinners reads; nobody else gets to see the sheets', async ({
  openApp,
  signIn,
  world,
}) => {
  const token = writeHandover(world, 'tjwy')
  const clerk = await openApp({ at: `${form.at}?isSso=true&token=${token}` })
  const sheet = onTop(clerk).getByRole('listitem').first()
  const machine = (await sheet.getByRole('heading').textContent())!.replace('细纱', '')
  await form.fill(clerk)
  await form.send(clerk)
  await expect(sheet.getByText('已修正')).toBeVisible()
  await expect(sheet).toContainText('118.5kg')

  const leader = await signIn('xszz', { at: 'mod/XSZZ/production/shiftProductionDetail?viewType=0&currentShift=2025-06-17%2022%3A00%3A00' })
  await expect(
    onTop(leader)
      .getByRole('row')
      .filter({ has: leader.getByRole('cell', { name: machine, exact: true }).first() }),
  ).toContainText('118.5')

  const spinner = await signIn('xsdcg', { at: form.at })
  await expect(onTop(spinner).getByText('只有统计文员可以修正产量')).toBeVisible()
})

/*
 * Checks that a clerk's correction of an output reaches the other views of the same figure. Both
 * tests fill in and send the sheet through the shared form sample, so the expected 118.5 comes
 * from there. One then reads the figure as a leader, the other on the clerk's home page.
 */
import { writeHandover } from '@mill/world/session/tokens'
import { expect, test } from '../../../../tests/fixture'
import { answer, goBack, homeCard, onTop } from '../../../../tests/touch'
import forms from './forms'

const form = forms['output correction']

test('the leader of spinning reads the output that a clerk has corrected, and other users can\'t open the sheets', async ({
  openApp,
  signIn,
  world,
}) => {
  // The clerk enters through a handover token in the address here, instead of through `signIn`.
  const token = writeHandover(world, 'tjwy')
  const clerk = await openApp({ at: `${form.at}?isSso=true&token=${token}` })
  const sheet = onTop(clerk).getByRole('listitem').first()
  // The heading joins the process and the machine. Without the name of the process, the rest is
  // the machine's number, by which the leader's row is found.
  const machine = (await sheet.getByRole('heading').textContent())!.replace('细纱', '')
  await form.fill(clerk)
  await form.send(clerk)
  await expect(sheet.getByText('已修正')).toBeVisible()
  await expect(sheet).toContainText('118.5kg')

  // The encoded shift is '2025-06-17 22:00:00', and it has to be the shift of the first sheet.
  const leader = await signIn('xszz', { at: 'mod/XSZZ/production/shiftProductionDetail?viewType=0&currentShift=2025-06-17%2022%3A00%3A00' })
  await expect(
    onTop(leader)
      .getByRole('row')
      .filter({ has: leader.getByRole('cell', { name: machine, exact: true }).first() }),
  ).toContainText('118.5')

  const spinner = await signIn('xsdcg', { at: form.at })
  await expect(onTop(spinner).getByText('只有统计文员可以修正产量')).toBeVisible()
})

test('the home page of a clerk shows the corrected output on return', async ({ signIn }) => {
  const clerk = await signIn('tjwy')
  const grid = await homeCard(clerk, 'HomeProcessGridProductionStats')
  await grid.getByRole('button', { name: '06-18 早' }).tap()
  await answer(clerk, '06-17 晚')
  const spinning = grid.getByRole('button', { name: '细纱' }).locator('.figure')
  // Waits for a digit, because a placeholder kept as `before` would let the last check pass
  // without any correction.
  await expect(spinning).toHaveText(/^\d/)
  const before = await spinning.textContent()

  // Changing the hash keeps the running app, so going back returns to the same home page with its
  // chosen shift.
  await clerk.evaluate(at => { location.hash = at }, `#/${form.at}`)
  await form.fill(clerk)
  await form.send(clerk)
  await expect(onTop(clerk).getByText('已修正').first()).toBeVisible()
  await goBack(clerk)
  await expect(grid.getByRole('button', { name: '06-17 晚' })).toBeVisible()
  await expect(spinning).not.toHaveText(before!)
})

/*
 * Follows one note from the form to its readers. The writer sends it after a failed upload and
 * after the change of shift, then a foreman and a worker of the next group look for it on their
 * home cards. All of them share one world, whose clock and stored notes the test changes between
 * the steps.
 */
import type { Page } from '@playwright/test'
import { colleaguesOf, people } from '@mill/world/people/people'
import type { World } from '@mill/world'
import { writtenNotes } from '@mill/world/shiftRecords/shiftRecords'
import { expect, test } from '../../../../tests/fixture'
import { homeCard, message, onTop, tap } from '../../../../tests/touch'
import { fillNote, problem } from './fillNote'

// Twenty minutes before the shift changes at 22:00, so the form is opened in the old shift.
test.use({ start: '2025-06-18 21:40:00' })

const noted = (phone: Page) => onTop(phone).getByRole('row').filter({ hasText: problem })

/** Returns the user name of a repair worker of winding machines whose shift group works at night. */
function inTheNight(world: World) {
  const writer = people(world).find(({ username }) => username === 'zlwxg')!
  // The post and the factory have to match the writer's, so that only the shift group differs.
  const other = people(world).find(({ post, factory, group }) => post === writer.post && factory === writer.factory && group === '乙')!
  return colleaguesOf(world, other)[0]!.username
}

test('the foreman reads a repair worker\'s note with its photo at once, and the next group after 22:00', async ({ world, signIn }) => {
  const writer = await signIn('zlwxg')
  await homeCard(writer, 'HomeShiftRecord/ZLWXG')
  await tap(writer, '提交今日记录')
  await fillNote(writer)

  await test.step('a photo that can\'t be stored leaves the form complete', async () => {
    const mend = world.switches.fail('upload', '上传失败')
    await tap(writer, '确定')
    await expect(message(writer)).toContainText('上传失败')
    // Ends the simulated failure, so that the next attempt can store the photo.
    mend()
    await expect(onTop(writer).getByPlaceholder('请输入或语音说出您的问题...')).toHaveValue(problem)
  })

  await test.step('a note written after 22:00 still belongs to the shift that has ended', async () => {
    // 21:40 plus 25 minutes is 22:05, so the form that was opened before the change of shift is
    // sent after it.
    world.clock.advance(25 * 60_000)
    await tap(writer, '确定')
    await expect(message(writer)).toContainText('提交成功')
  })

  // Five newer notes, which fill the card, don't hide the warning.
  const [warning] = writtenNotes(world)
  // The copies have normal urgency and another text, so noted() doesn't match them and still finds
  // the warning's row.
  const ordinary = { ...warning!, noted: '2025-06-18 21:59:00', problem: '换下的皮圈在工具箱里', urgency: 1 }
  writtenNotes(world).push(...'abcde'.split('').map(id => ({ ...ordinary, id })))
  const foreman = await signIn('zlgdz')
  await homeCard(foreman, 'HomeShiftRecord/ZLGDZ')
  await expect(noted(foreman)).toContainText('预警')
  const next = await signIn(inTheNight(world))
  await homeCard(next, 'HomeShiftRecord/ZLWXG')
  await expect(noted(next)).toBeVisible()
  await noted(next).tap()
  // The row was tapped before this, so the photo is expected in the opened note and not on the
  // home card.
  await expect(onTop(next).locator('.files img')).toBeVisible()
})

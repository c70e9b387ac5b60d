/*
 * Plays the attendance pages through as a leader, a worker and a clerk, on phones signed in to a
 * simulated mill. The expected numbers are mostly read from the mill or the page while the test
 * runs, not written down. The tests on sub-teams go through the helpers in `subTeam`, and the last
 * one drives two phones and the mill's clock to interleave two changes.
 */
import type { Page } from '@playwright/test'
import { MINUTE } from '@mill/clock'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { answer, message, onTop, tap } from '../../../../tests/touch'
import { watchRequests } from '../../../../tests/visits'
import { addTicked, candidates, openSubTeam } from './subTeam'

/**
 * Requiring a cell leaves out header rows that hold only column headers, so the count equals the
 * number of records.
 */
const rows = (phone: Page) => onTop(phone).getByRole('row').filter({ has: phone.getByRole('cell') })

test('the leader of a shift finds as many absent people as the mill counts', async ({ world, signIn }) => {
  // Asks the mill for its own count as the same user, to compare it with the number that the page
  // shows.
  const { count } = await phoneOf(world, 'yzbz').get<{ count: number }>('mesmultidata/shiftgroupbyuserdateT8/getCallAttendanceCount', {
    planTime: '2025-06-18',
  })
  const phone = await signIn('yzbz', { at: 'mod/checkin/clockIn' })
  const missed = onTop(phone).getByRole('button', { name: `考勤异常(${count})` })
  const present = onTop(phone).getByRole('button', { name: /^考勤正常/ })
  await expect(missed).toHaveAttribute('aria-expanded', 'true')
  // `rows` spans all groups on the page, so the total below matches the missed people only while
  // no present ones are shown.
  await present.tap()
  await expect(rows(phone)).toHaveCount(count)

  await rows(phone).first().tap()
  await expect(phone.getByRole('dialog').getByText('06-18')).toBeVisible()
})

test('a leader moves two people to a sub-team and makes another one its leader', async ({ signIn }) => {
  const phone = await signIn('yzbz', { at: 'mod/checkin/clockIn?adjustment=true' })
  const team = await openSubTeam(phone, '细纱挡车工一组')
  // Reads the number out of the heading: 组员(5人) gives 5. It reads once without waiting, and throws
  // if the text has no such part.
  const size = async () => Number(/组员\((\d+)人\)/.exec((await team.textContent())!)![1])
  const before = await size()

  await team.getByRole('button', { name: '添加人员' }).tap()
  // One of the two people leads another sub-team, so the test also covers moving a leader away.
  const leaderOfAnother = phone.getByRole('dialog').getByRole('button', { name: '细纱挡车工二组组长' })
  await leaderOfAnother.tap()
  await candidates(phone).first().tap()
  await addTicked(phone)
  await expect(message(phone)).toHaveText('已添加2人')
  // Polls because `size` doesn't wait for the page to show the new number.
  await expect.poll(size).toBe(before + 2)

  await team.getByRole('button', { name: '编辑' }).tap()
  // Tapping the present leader undoes the selection, so confirming must ask for a leader instead
  // of saving. The sheet stays open for the next choice.
  await phone.getByRole('dialog').getByRole('button', { name: '当前组长' }).tap()
  await answer(phone, '确定')
  await expect(message(phone)).toHaveText('请选择组长')
  const next = candidates(phone).first()
  // The name stands before a full-width bracket, so a text like 李敏（A8） gives 李敏.
  const name = (await next.locator('.name').textContent())!.split('（')[0]!.trim()
  await next.tap()
  await answer(phone, '确定')
  await expect(message(phone)).toHaveText('组长调整成功')
  await expect(team).toContainText(`组长${name}`)
})

test('each counter of a month opens as many days as it says', async ({ signIn }) => {
  const phone = await signIn('xswxg')
  const card = phone.locator('[data-section="HomeCheckInByShift"]')
  await card.scrollIntoViewIfNeeded()
  await expect(card.getByText('上班打卡')).toBeVisible()
  await card.getByRole('button', { name: '更多' }).tap()

  for (const name of ['出勤', '迟到', '早退', '旷工', '请假']) {
    const tile = onTop(phone).getByRole('button', { name: new RegExp(`\\d.*${name}$`) })
    // `parseInt` stops at the first character that isn't a digit, so the tile's text has to begin
    // with the count. A count of 0 is checked too, as no rows.
    const count = parseInt((await tile.textContent())!)
    await tile.tap()
    await expect(rows(phone)).toHaveCount(count)
    await tile.tap()
  }
})

test('a worker hired this month had no shifts in the last one', async ({ signIn }) => {
  const phone = await signIn('new', { at: 'mod/checkin/WXG/checkinHistoryTransfer' })
  // Waits for rows in the current month first, which shows that the empty month below isn't just a
  // page that failed to load.
  await expect(rows(phone).first()).toBeVisible()
  await onTop(phone).getByRole('button', { name: '2025年6月' }).tap()
  await answer(phone, '2025年5月')
  await expect(onTop(phone).getByText('当前月份暂无排班记录')).toBeVisible()
})

test('a clerk goes from a late worker to that worker\'s shifts and changes them', async ({ signIn }) => {
  const phone = await signIn('tjwy', { at: 'mod/checkin/staffAttendance?status=late' })
  await rows(phone).first().tap()
  await expect(onTop(phone).getByRole('heading', { name: '人员详情' })).toBeVisible()
  await expect(onTop(phone).getByText('迟到')).toBeVisible()
  await tap(phone, '单人快速调班')
  await expect(onTop(phone).getByRole('heading', { name: /调班/ })).toBeVisible()
})

test('the changes of two leaders to one sub-team at the same time are both kept', async ({ world, signIn }) => {
  const at = 'mod/checkin/clockIn?adjustment=true'
  const phones = [await signIn('yzbz', { at }), await signIn('yzbz', { at })]
  const names: string[] = []
  // Both phones open the sheet and choose before either saves, so the second one saves from a
  // state older than the first one's change. `place` makes them choose different people, 0 and 1.
  for (const [place, phone] of phones.entries()) {
    await (await openSubTeam(phone, '细纱挡车工一组')).getByRole('button', { name: '添加人员' }).tap()
    const candidate = candidates(phone).nth(place)
    names.push((await candidate.textContent())!.trim().split('（')[0]!)
    await candidate.tap()
  }
  await candidates(phones[1]!).first().tap() // The person whom the first leader adds.
  for (const [place, phone] of phones.entries()) {
    await addTicked(phone)
    // The first phone has ticked one person and the second two, hence 已添加1人 and then 已添加2人.
    await expect(message(phone)).toHaveText(`已添加${place + 1}人`)
    // Watching has to begin before the clock moves, or requests that the advance sets off could be
    // missed. It watches the second phone, whose sheet is still open in the first round.
    const settled = watchRequests(phones[1]!)
    world.clock.advance(4 * MINUTE) // The page renews itself below the open sheet.
    await settled()
  }
  for (const name of names) await expect(await openSubTeam(phones[1]!, '细纱挡车工一组')).toContainText(name)
})

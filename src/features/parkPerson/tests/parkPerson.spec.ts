/*
 * Tests the park's tree of people through the page: which departments are open at first, how a
 * search narrows the tree, and when the stored copy may stand in for a new answer. The last test
 * depends on its order, because each successful load renews the age of the copy that the next step
 * lets grow old.
 */
import { MINUTE } from '@mill/clock'
import { people } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/fixture'

test('the park\'s manager finds any worker with a phone number', async ({ signIn, world }) => {
  const phone = await signIn('yqz', { at: 'mod/YQZ/leader/parkPerson?factoryCode=10020102' })
  const department = (name: string) => phone.getByRole('button', { name })
  await expect(department('纺二厂')).toHaveAttribute('aria-expanded', 'true')
  await expect(department('纺一厂')).toHaveAttribute('aria-expanded', 'false')

  await department('细纱车间').tap()
  await phone.getByRole('button', { name: /^展开更多 \(\d+人\)$/ }).tap()
  await expect(phone.getByRole('button', { name: '收起' })).toBeVisible()

  // Taken from a mill that is still collapsed, so the search has to reach beyond the open
  // departments.
  const wanted = people(world).find(person => person.post.name === '梳棉挡车工' && person.factory.factoryName === '纺三厂')!
  await phone.getByRole('button', { name: '搜索' }).tap()
  await phone.getByRole('searchbox').fill(wanted.workCode)
  // The 1 is the head count after the name: findPeople counts only the people who match.
  await expect(department('纺三厂')).toHaveText('纺三厂1')
  await phone.getByRole('button', { name: wanted.workCode }).tap()
  await expect(phone.getByRole('dialog').getByText(wanted.phone)).toBeVisible()
  await phone.goBack()

  await phone.getByRole('searchbox').fill('无此人')
  await expect(phone.getByText('暂无数据')).toBeVisible()
  await phone.waitForTimeout(350) // Waits, since the app ignores a second press of the back button within a short time.
  // Going back leaves the search, and the list expanded before it must still be expanded.
  await phone.goBack()
  await expect(phone.getByRole('button', { name: '收起' })).toBeVisible()
})

test('only the park is expanded if no mill was requested', async ({ signIn }) => {
  const phone = await signIn('yqz', { at: 'mod/YQZ/leader/parkPerson' })
  const open = phone.locator('main').getByRole('button', { expanded: true })
  // A list of one pattern also demands that exactly one button is expanded.
  await expect(open).toHaveText([/^阿克苏园区/])
})

test('an old copy of the list of people is shown only if no newer one is available', async ({ signIn, world }) => {
  const phone = await signIn('yqz', { at: 'mod/YQZ/leader/parkPerson' })
  const park = phone.locator('main').getByRole('button', { name: /^阿克苏园区/ })
  await expect(park).toBeVisible()

  // The delay of 4 seconds exceeds the timeout of 3 below, so only the stored copy can appear in
  // time.
  let mend = world.switches.delay(4000, 'parkLeaderSubordinate')
  await phone.reload()
  await expect(park).toBeVisible({ timeout: 3000 }) // The stored copy is shown while the list loads again.
  // One minute more than the 30 for which the store shows a copy during loading.
  world.clock.advance(31 * MINUTE)
  await phone.reload()
  await expect(phone.locator('main [aria-busy=true]')).toBeVisible()
  await expect(park).toBeHidden()
  await expect(park).toBeVisible()
  mend()

  // The delayed answer has renewed the copy, so it must age again before the request fails.
  world.clock.advance(31 * MINUTE)
  mend = world.switches.drop('parkLeaderSubordinate')
  await phone.reload()
  await expect(park).toBeVisible()
  mend()
})

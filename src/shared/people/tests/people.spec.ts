/*
 * Opens staff cards from the gallery page as different users and makes single requests fail on
 * purpose. This shows which data a card takes from the page, from the cache or from the back end.
 * It also covers what remains of the cache after a change of user, and when the button for
 * changing shifts is enabled.
 */
import { personBy } from '@mill/world/people/people'
import { expect, test } from '../../../../tests/gallery'
import { openLogin } from '../../../features/account/tests/loginForm'
import { answer, tap } from '../../../../tests/touch'

// Tests of the cards that tests/gallery/People.vue opens.

test.describe.configure({ mode: 'default' })

test('the operators of a machine can be browsed one by one', async ({ signIn, world }) => {
  const phone = await signIn('xszz', { at: 'gallery/people' })
  const [first, second] = ['100151', '100152'].map(workCode => personBy(world, 'workCode', workCode)!)
  const card = phone.getByRole('dialog')
  // Two quick taps must open only one card: the single step back at the end has to leave none.
  await phone.getByText('operators').dblclick()
  await expect(card.getByText(first!.phone)).toBeVisible()

  await card.getByRole('button', { name: '阿依古丽·买买提' }).tap()
  await expect(card.getByRole('heading', { name: second!.name })).toBeVisible()
  await card.getByRole('button', { name: '挡车工一' }).tap()
  await expect(card.getByText(first!.phone)).toBeVisible()
  await phone.goBack()
  await expect(card).toBeHidden()
})

test('a person seen today is shown without the mill, and an unknown one is requested again', async ({ signIn, world }) => {
  const phone = await signIn('yqz', { at: 'gallery/people' })
  const card = phone.getByRole('dialog')
  const known = personBy(world, 'workCode', '100001')!
  // The first opening loads the details and caches them. The second one below relies on that.
  await phone.getByText('day worker').tap()
  await expect(card.getByText('06-18 白班')).toBeVisible()
  await expect(card.getByText(known.phone)).toBeVisible()
  await phone.goBack()

  world.clock.advance(1000) // Without this pause, the next tap would count as the second one of a double tap.
  // Fails the request of `getDetails` until the returned function is called.
  const mend = world.switches.fail('emwdetails', '服务器繁忙')
  await phone.getByText('day worker').tap()
  await expect(card.getByText(known.phone)).toBeVisible()
  await expect(card.getByText('服务器繁忙')).toBeVisible()
  await phone.goBack()
  await expect(card).toBeHidden()

  world.clock.advance(1000)
  await phone.getByText('operators').tap()
  // Nothing is cached for this person, so the message is a button that loads the details again.
  const again = card.getByRole('button', { name: '服务器繁忙' })
  await expect(again).toBeVisible()
  // The process is shown although the other details couldn't be loaded.
  await expect(card.getByText('细纱', { exact: true }).first()).toBeVisible()
  await expect(card.getByRole('heading', { name: '挡车工一' })).toBeVisible()
  mend()
  await again.tap()
  await expect(card.getByText(personBy(world, 'workCode', '100151')!.phone)).toBeVisible()
})

test('the people found by one user aren\'t known to the next one', async ({ signIn, world }) => {
  const phone = await signIn('yqz', { at: 'gallery/people' })
  const card = phone.getByRole('dialog')
  const known = personBy(world, 'workCode', '100001')!
  await phone.getByText('day worker').tap()
  await expect(card.getByText(known.phone)).toBeVisible()

  await phone.goto('#/mod/main/me')
  // Reloading empties the memory of the app, so signing out must also clear people that are only
  // in storage.
  await phone.reload() // The user signs out without opening a card in this run of the app.
  await tap(phone, '退出登录')
  await answer(phone, '确定')
  await (await openLogin(phone))('xsdcg', 'mill1234')
  await expect(phone).toHaveURL(/main\/home/)
  await phone.goto('#/gallery/people')
  // With the details failing, the phone number could come only from the cache.
  world.switches.fail('emwdetails', '服务器繁忙')
  await phone.getByText('day worker').tap()
  // Waits for the failure first. Otherwise the check that the number is hidden would pass while
  // the card is still loading.
  await expect(card.getByRole('button', { name: '服务器繁忙' })).toBeVisible()
  await expect(card.getByText(known.phone)).toBeHidden()
})

test('shifts can be changed without the punches of the day, unless the next page depends on them', async ({ signIn, world }) => {
  // Fails `getAttendance`, without which `changeShift` can't choose between the foreman's pages
  // for shift workers and day workers.
  world.switches.fail('getDetailByUser', '服务器繁忙')
  for (const [user, needsThem] of [['yzbz', false], ['xsgdz', true]] as const) {
    const phone = await signIn(user, { at: 'gallery/people' })
    await phone.getByText('shift worker').tap()
    // Once the message shows, a disabled button can't be explained by a request that is still
    // running.
    await expect(phone.getByRole('dialog').getByText('服务器繁忙')).toBeVisible()
    await expect(phone.getByRole('button', { name: '单人快速调班' })).toBeEnabled({ enabled: !needsThem })
  }
})

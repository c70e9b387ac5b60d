/*
 * Sends each sample form while something goes wrong: a refusal, a broken connection, an expired
 * session, a restart or a lost response. The measure is `held`, a number read from the simulated
 * mill: it has to stay the same until a request is carried out, and then rise by exactly one,
 * however often the form was sent. The steps of the long test build on each other, since each
 * expects the form as the one before has left it.
 */
import type { Page } from '@playwright/test'
import { DAY, MINUTE } from '../mill/clock'
import type { World } from '../mill/world'
import { openLogin } from '../src/features/account/tests/loginForm'
import { expect, test } from './fixture'
import { featuresWithoutForms, readForms } from './forms'
import { answer, leaveWhileSending, message, onTop } from './touch'

/** Returns everything that the user has typed, chosen and photographed in the open form. */
const filledIn = (phone: Page) =>
  onTop(phone).evaluate(page => {
    // The last dialog counts as the open form. Without a dialog it is the whole page.
    const form = [...page.querySelectorAll('[role=dialog]')].at(-1) ?? page
    const typed = [...form.querySelectorAll('input:not([type=search]), textarea')].map(field => (field as HTMLInputElement).value)
    const chosen = [...form.querySelectorAll('[aria-pressed=true], [aria-selected=true], [aria-checked=true], .chosen')].map(
      tile => tile.textContent,
    )
    const count = (what: string) => form.querySelectorAll(what).length
    // A form with "3" in its only field, one photo and nothing chosen gives "3", "1 files", "0
    // busy". A button that is still busy makes the result differ, so a polling caller waits for
    // it.
    return [...typed, ...chosen, `${count('.files .tile')} files`, `${count('button[aria-busy=true]')} busy`]
  })

/** Records all messages from now on: on a busy machine a message can appear and vanish between two checks. */
async function recordMessages(phone: Page) {
  const shownMessages: string[] = []
  // Playwright refuses to expose a name twice on one page, so this works once per phone. The
  // observer below belongs to the document and wouldn't survive a reload.
  await phone.exposeFunction('noteMessage', (text: string) => shownMessages.push(text))
  await phone.evaluate(() => new MutationObserver(() => {
    const { noteMessage } = window as unknown as { noteMessage: (text: string) => void }
    for (const { textContent } of document.querySelectorAll('[role=status]')) if (textContent) noteMessage(textContent)
  }).observe(document.body, { childList: true, characterData: true, subtree: true }))
  return shownMessages
}

/** Sets the phone's clock a day ahead of the mill's. */
const setClockAhead = (phone: Page, world: World) => phone.clock.setSystemTime(new Date(world.now().getTime() + DAY))

const lost = /网络/
/**
 * Matches 提交成功, 已评价 and 评价已提交. No 网 may stand before 成功, so a message about the network doesn't
 * pass for a success.
 */
const success = /^[^网]+成功|^已|已提交$/

test('every feature has samples of the forms that it sends', () => {
  expect(featuresWithoutForms(), 'they need a tests/forms.ts').toEqual([])
})

// Awaited at the top level, because Playwright has to know all tests before it runs the first.
for (const { name, form: { user, at, fill, isSecret, send, path, held, isRepeatable, listed } } of await readForms()) {
  const cutOff = async (phone: Page, world: World) => {
    const mend = world.switches.drop(path)
    await send(phone)
    // The connection is mended only after the phone has reported the loss. Mended sooner, it could
    // let this attempt through.
    await expect(message(phone)).toContainText(lost)
    mend()
  }
  const loseAnswer = async (phone: Page, world: World) => {
    const shownMessages = await recordMessages(phone)
    const mend = world.switches.loseOnce(path)
    // The form is sent only once here, so after the lost response the app has to find out by
    // itself that the request was carried out.
    await send(phone)
    await expect.poll(() => shownMessages.find(text => success.test(text))).toBeDefined()
    mend()
  }

  if (fill) test(`${name} arrives whole, although the writer leaves while it is sent`, async ({ world, signIn }) => {
    const phone = await signIn(user, { at: typeof at === 'string' ? at : await at(world) })
    await fill(phone)
    const before = await held(world)
    const shownMessages = await recordMessages(phone)
    // Set after the form is filled in, so that it holds up the sending, during which the writer
    // leaves.
    world.switches.delay(1000)
    await send(phone)
    await leaveWhileSending(phone)
    await expect.poll(() => held(world), { timeout: 20_000 }).toBe(before + 1)
    await expect.poll(() => shownMessages.find(text => success.test(text))).toBeDefined()
  })

  test(`${name} is never lost, and carried out once`, async ({ world, signIn }) => {
    const address = typeof at === 'string' ? at : await at(world)
    let phone = await signIn(user, { at: address, clockAhead: -DAY })
    await fill?.(phone)
    const before = await held(world)
    const form = await filledIn(phone)
    /** Checks that neither the mill's records nor the form have changed. */
    const isKept = async () => {
      expect(await held(world)).toBe(before)
      // A secret form isn't compared but filled in again, so that the next step can send it.
      // `isSecret` therefore requires `fill`.
      if (isSecret) await fill!(phone)
      else if (fill) await expect.poll(() => filledIn(phone)).toEqual(form)
    }

    await test.step('the request is refused', async () => {
      const mend = world.switches.fail(path, '系统繁忙')
      await send(phone)
      await expect(message(phone)).toContainText('系统繁忙')
      mend()
      await isKept()
    })
    await test.step('the connection breaks before the request arrives, on a phone a day behind', async () => {
      await cutOff(phone, world)
      await isKept()
    })
    if (fill) await test.step('the session ends', async () => {
      world.switches.expire()
      await send(phone)
      await expect(phone).toHaveURL(/login$/)
      await (await openLogin(phone))(user, 'mill1234')
      if (address !== 'mod/main/home') await answer(phone, '打开') // On the home page the form opens again by itself.
      await isKept()
    })
    if (fill) await test.step('the app ends', async () => {
      // The reload clears the page's memory, so what was typed has to come back from storage on
      // the phone.
      await phone.reload()
      await isKept()
    })
    await test.step('the response is lost, on a phone a day ahead', async () => {
      // A filled form lives on this phone, so only the clock moves: from a day behind the mill to
      // a day ahead, two days in all. A form without `fill` has nothing to keep and gets a new
      // phone.
      if (fill) await setClockAhead(phone, world)
      else {
        await phone.close()
        phone = await signIn(user, { at: address, clockAhead: DAY })
      }
      await loseAnswer(phone, world)
      // With `fill` this was the fourth attempt, after the refusal, the broken connection and the
      // ended session, yet the mill holds just one more.
      expect(await held(world)).toBe(before + 1)
    })
    if (isRepeatable) await test.step('an equal request a minute later counts separately', async () => {
      await phone.close()
      world.clock.advance(MINUTE)
      phone = await signIn(user, { at: address, clockAhead: -DAY })
      // The same content as before, now meant as a second request. The attempt that is cut off
      // must add nothing, and the next one brings the total to `before + 2`.
      await fill!(phone)
      await cutOff(phone, world)
      expect(await held(world)).toBe(before + 1)
      await setClockAhead(phone, world)
      await loseAnswer(phone, world)
      expect(await held(world)).toBe(before + 2)
    })
  })

  if (listed) test(`${name} is carried out once, also if lists lack most of its fields`, async ({ world, signIn }) => {
    const phone = await signIn(user, { at: typeof at === 'string' ? at : await at(world) })
    await fill?.(phone)
    const before = await held(world)
    // Set after the form has been opened and filled in, so only what the phone loads while sending
    // lacks the fields.
    world.switches.keepOnly(listed.fields, listed.in)
    await cutOff(phone, world)
    await loseAnswer(phone, world)
    expect(await held(world)).toBe(before + 1)
  })
}

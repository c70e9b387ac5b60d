/*
 * Drives the video feed, its lists and its search in a browser against a simulated mill, whose
 * data and failures a test can change while the page is open. Most checks go through a few
 * helpers: one finds the current film on the page on top, one finds its buttons, and one polls the
 * video elements until exactly the expected film plays. Films are told apart by the number in the
 * address of their source. Swipes depend on order: a test waits until a film plays, or until its
 * section exists, before it swipes on.
 */
import type { Page } from '@playwright/test'
import { library } from '@mill/world/videos/library'
import { phoneOf } from '@mill/phone'
import { expect, test } from '../../../../tests/fixture'
import { findFlaws } from '../../../../tests/flaws'
import { answer, message, onTop, swipeUp, tap } from '../../../../tests/touch'

/**
 * The feed marks its current film with aria-current. The locator is evaluated anew at each use, so
 * after a swipe the same call leads to the next film.
 */
const present = (phone: Page) => onTop(phone).locator('section[aria-current]')
/**
 * The match is exact and concerns the accessible name. The visible text of such a button can be
 * something else, such as the number of likes.
 */
const mark = (phone: Page, name: string) => present(phone).getByRole('button', { name, exact: true })

/** Returns the videos that are playing, with their speed. There should never be more than one. */
const getPlayingVideos = (phone: Page) =>
  onTop(phone)
    .locator('video')
    .evaluateAll(players =>
      (players as HTMLVideoElement[])
        .filter(player => !player.paused && player.currentTime > 0)
        .map(({ src, playbackRate }) => ({ film: /of=(\d+)/.exec(src)![1], rate: playbackRate })),
    )
/**
 * Polls, since a film needs time to start. The whole array is compared, so a second playing film
 * or another speed fails the check just as a missing film does.
 */
const expectPlaying = (phone: Page, film: string, rate = 1) => expect.poll(() => getPlayingVideos(phone)).toEqual([{ film, rate }])

/**
 * Needs the page with the button for videos, so tests that call it sign in at the home page first.
 * It returns once film 7001 plays, which gives the swipes that follow a known start.
 */
async function openFeed(phone: Page) {
  await phone.getByRole('button', { name: '视频', exact: true }).tap()
  await expectPlaying(phone, '7001')
}

test('a flick moves on by one film, which starts without a request of its own', async ({ signIn }) => {
  // Triples the time limit, as this test makes its way through 21 films with pauses between them.
  test.slow()
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  await openFeed(phone)
  // A swipe with these values must leave the feed where it is. The pause after it gives a wrong
  // move time to show, as 7001 would still be playing right after the swipe.
  await swipeUp(phone, 200, 500)
  await phone.waitForTimeout(500)
  await expectPlaying(phone, '7001')

  // Requests made during these two seconds aren't recorded, so the feed can load 7002 in advance
  // here. After that, the swipe must start it without any further request for it.
  await phone.waitForTimeout(2000)
  const asked: string[] = []
  phone.on('request', request => asked.push(request.url()))
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7002')
  expect(asked.filter(url => /film-7002|of=7002/.test(url))).toEqual([])

  // The feed is at 7002, so 19 swipes lead to 7021. The pauses differ by film to vary the rhythm:
  // 150 ms for film 3, 300 ms for film 4, 450 ms for film 5, and so on.
  for (let film = 3; film <= 21; film++) {
    await phone.waitForTimeout(150 + film % 3 * 150)
    await expect(onTop(phone).locator('section').nth(film - 1)).toBeAttached() // Waits until the feed has loaded the next video.
    await swipeUp(phone, 80)
  }
  await expectPlaying(phone, '7021')
  // After 21 films there are still just three video elements, so players don't pile up as the feed
  // grows.
  expect(await phone.locator('video').count()).toBe(3)
})

test('a comment that wasn\'t sent leads back to its film, however far down the feed', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/video' })
  // Twelve swipes lead to the thirteenth film. Each round waits for aria-current as well, so no
  // swipe is lost while the feed still moves.
  for (let film = 2; film <= 13; film++) {
    await expect(onTop(phone).locator('section').nth(film - 1)).toBeAttached()
    await swipeUp(phone, 80)
    await expect(onTop(phone).locator('section').nth(film - 1)).toHaveAttribute('aria-current')
  }
  await mark(phone, '评论').tap()
  await phone.getByRole('dialog').getByRole('textbox').fill('学到了，明天试试')
  const title = await present(phone).getAttribute('aria-label')
  // The reply is delayed by two seconds and is then a failure. The page is reloaded after 300 ms,
  // so it is gone before it can learn what became of the comment.
  world.switches.delay(2000, /videoComment$/)
  world.switches.fail(/videoComment$/, '系统繁忙')
  await answer(phone, '发送')
  await phone.waitForTimeout(300)
  await phone.reload()
  world.switches.clear()
  // The switches are cleared by now, but nothing is sent again: the reloaded page has to open the
  // comments by itself, with the text still in the box and the same film behind them.
  await expect(phone.getByRole('dialog').getByRole('textbox')).toHaveValue('学到了，明天试试')
  await expect(present(phone)).toHaveAttribute('aria-label', title!)
})

test('a comment counts as sent if the back end has it, although its reply is empty', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/video' })
  await mark(phone, '评论').tap()
  await phone.getByRole('dialog').getByRole('textbox').fill('学到了，明天试试')
  // The mill handles the comment, but its reply is replaced by null. The app therefore can't rely
  // on the reply and has to find the comment in another way.
  world.switches.change(() => null, /videoComment$/)
  await answer(phone, '发送')
  await expect(message(phone)).toHaveText('评论成功')
  // A count of one rules out both a lost comment and one that is shown twice.
  await expect(phone.getByRole('dialog').getByText('学到了，明天试试')).toHaveCount(1)
})

test('likes, favourites and comments are the same in every list of the film', async ({ world, signIn }) => {
  test.slow()
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  await openFeed(phone)
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7002')
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7003')
  // Reads the counts past the page. The film must not be liked or collected yet, as a tap would
  // then take the mark away and the sums below wouldn't hold.
  const before = await phoneOf(world, 'xsdcg').get('admin/videoCount/7003')
  expect(before).toMatchObject({ isLike: 0, isCollect: 0 })
  await mark(phone, '点赞').tap()
  await mark(phone, '收藏').tap()
  await expect(mark(phone, '点赞')).toHaveText(String(before.likeCount + 1))

  await mark(phone, '评论').tap()
  // Further dialogs can open over the comments, for emojis or pictures. The first one remains the
  // sheet with the comments.
  const sheet = phone.getByRole('dialog').first()
  const line = sheet.getByRole('textbox')
  await line.fill('我的为什么打滑')
  expect(await findFlaws(phone)).toEqual([])
  await answer(phone, '表情')
  await sheet.getByRole('button', { name: '🤔' }).tap()
  // The wait has to begin before the taps that open the chooser, or its event could pass
  // unnoticed.
  const chooser = phone.waitForEvent('filechooser')
  await answer(phone, '选择图片')
  await answer(phone, '从相册选择')
  await (await chooser).setFiles({ name: 'screen.png', mimeType: 'image/png', buffer: await phone.screenshot() })
  const repaired = world.switches.fail('videoComment', '评论已关闭')
  await answer(phone, '发送')
  await expect(message(phone)).toContainText('评论已关闭')
  // A refused comment stays in the box, with the emoji at the end of the text.
  await expect(line).toHaveValue('我的为什么打滑🤔')
  repaired()
  // Once only, the reply has a good code but false as its data, which must count as a failure too.
  // The attempt after it reaches the mill again.
  await phone.route(/videoComment$/, request => request.fulfill({ json: { code: 0, ok: true, msg: '', data: false } }), { times: 1 })
  await answer(phone, '发送')
  await expect(message(phone)).toHaveText('评论失败，请重试')
  await answer(phone, '发送')
  await expect(sheet.getByText('我的为什么打滑🤔')).toBeVisible()
  await answer(phone, '取消')
  // Three attempts were made, but the first two didn't reach the mill as comments, so the number
  // rises by one.
  await expect(mark(phone, '评论')).toHaveText(String(before.commentCount + 1))

  // Another user opens the same film by its id. A reply counts as a comment too, hence the 2 in
  // the sum below.
  const coach = await signIn('xscoach', { at: 'mod/main/video?id=7003' })
  await mark(coach, '评论').tap()
  await coach.getByRole('dialog').getByRole('button', { name: '回复', exact: true }).first().tap()
  await coach.getByRole('dialog').getByRole('textbox').fill('手腕放低')
  await answer(coach, '发送')
  await expect(mark(coach, '评论')).toHaveText(String(before.commentCount + 2))

  await mark(phone, '评论').tap()
  await expect(sheet.getByRole('article').first()).toContainText('手腕放低')
  await answer(phone, '取消')

  await present(phone).getByRole('button', { name: /观看完整视频/ }).tap()
  // Part 13 of the course is film 7003 itself, so the like given in the feed must show here as
  // well.
  const part = phone.getByRole('dialog').getByRole('button', { name: /第13集/ })
  await expect(part).toContainText(String(before.likeCount + 1))
  await part.tap()
  await expectPlaying(phone, '7003')
  // A second tap takes the like back. It happens in the course, yet the feed must show the
  // original number after the way back.
  await mark(phone, '点赞').tap()
  await phone.waitForTimeout(500)
  await phone.goBack()
  await expect(mark(phone, '点赞')).toHaveText(String(before.likeCount))
  await tap(phone, '视频列表')
  await onTop(phone).getByText('我的收藏').tap()
  await expect(onTop(phone).getByText('一分钟考核演示')).toBeVisible()
})

test('a part of a course can play faster, and so can the rest of the feed', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  await openFeed(phone)
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7002')
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7003')
  await present(phone).getByRole('button', { name: /观看完整视频/ }).tap()
  await phone.getByRole('tab', { name: '9-12集' }).tap()
  // Part 9 of this course is film 7007, which lies on another tab than the parts shown first.
  await phone.getByRole('dialog').getByRole('button', { name: /第9集/ }).tap()
  await expectPlaying(phone, '7007')
  await tap(phone, '倍速')
  // The button is named after the current speed, or 倍速 at normal speed. The first tap leads from 1
  // to 1.25, and this one to 1.5.
  await tap(phone, '1.25x')
  await expectPlaying(phone, '7007', 1.5)
  await phone.goBack()
  await expectPlaying(phone, '7003', 1.5)
  // The speeds form a circle: 1.5 leads to 2, then to 0.75, and then back to 1, where the button
  // no longer has a name that ends in x.
  for (const speed of ['1.5x', '2x', '0.75x']) await tap(phone, speed)
  await expectPlaying(phone, '7003')
  await expect(onTop(phone).getByRole('button', { name: /x$/ })).toBeHidden()
})

test('a film far down in the library plays at once, in an open feed and in a new one', async ({ signIn }) => {
  test.slow()
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  await openFeed(phone)
  await tap(phone, '视频列表')
  const far = onTop(phone).getByRole('button', { name: /电柜冒烟怎么办/ })
  // The list grows as it is scrolled, so this scrolls to its last entry again and again until the
  // film appears. The short limit of 300 ms keeps each round brief.
  await expect(async () => {
    await onTop(phone).getByRole('listitem').last().scrollIntoViewIfNeeded()
    await expect(far).toBeVisible({ timeout: 300 })
  }).toPass()
  await far.tap()
  await expect(present(phone)).toHaveAccessibleName('电柜冒烟怎么办')
  await expect.poll(() => getPlayingVideos(phone)).toHaveLength(1)
  // The feed was at 7001 when the list was opened. After the chosen film it goes on with 7002.
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7002')

  // This user comes from the collected films and has no feed open, so the film has to start a new
  // one.
  const coach = await signIn('xscoach', { at: 'mod/video/video-collect' })
  await tap(coach, '搜索')
  await coach.getByRole('searchbox').fill('什么时候该换')
  await onTop(coach).getByRole('search').getByRole('button', { name: '搜索' }).tap()
  await expect(onTop(coach).getByRole('listitem')).toHaveCount(1)
  await onTop(coach).getByRole('button', { name: /什么时候该换/ }).tap()
  await expect(present(coach)).toHaveAccessibleName('什么时候该换')
  await expect(present(coach).getByText('全3集')).toBeVisible()
})

test('the feed stays at its film when others are added, and leaves a deleted one', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  await openFeed(phone)
  await swipeUp(phone, 80)
  await expectPlaying(phone, '7002')
  const { films } = library(world)
  // Puts a copy of another film before all others, so the current film moves down by one place in
  // the library.
  films.unshift({ ...films[5]!, id: '7999' })
  const repaired = world.switches.fail('videoLike', '点赞已关闭')
  await mark(phone, '点赞').tap()
  await expect(message(phone)).toHaveText('点赞已关闭')
  await expect(onTop(phone).locator('section').first()).toHaveAttribute('aria-label', films[0]!.title)
  // The added film is now at the top, but the feed keeps to its film rather than to its position.
  await expectPlaying(phone, '7002')

  repaired()
  // Now the film is gone from the mill while the feed still shows it. The like is let through this
  // time and refused because the film doesn't exist, and the feed moves on to 7003.
  films.splice(films.findIndex(({ id }) => id === '7002'), 1)
  await mark(phone, '点赞').tap()
  await expect(message(phone)).toHaveText('视频不存在')
  await expectPlaying(phone, '7003')
})

test('a collection that fails or has no films is requested again', async ({ world, signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/video/video-theme-list' })
  const repaired = world.switches.fail(/ZELVideoTheme\/\d/)
  await onTop(phone).getByText('新员工入职第一课').tap()
  const retry = onTop(phone).getByRole('button', { name: '重试' })
  await expect(retry).toBeVisible()
  expect(await findFlaws(phone)).toEqual([])
  repaired()
  await retry.tap()
  await expect(onTop(phone).getByText('该合集暂无可播放视频')).toBeVisible()
  const { films, courses } = library(world)
  // The opened collection is the first one without films. With a film added to it, loading again
  // must lead to that film.
  courses.find(course => !course.films.length)!.films.push(films[5]!)
  await tap(phone, '重新加载')
  await expect(present(phone)).toHaveAccessibleName(films[5]!.title)
})

test('a filter ends with the search that shows it', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/video/video-list?search=1' })
  await onTop(phone).getByRole('button', { name: '筛选' }).tap()
  await phone.getByRole('tab', { name: '安全消防' }).tap()
  await answer(phone, '确定')
  await expect(onTop(phone).getByText('找到 7 个相关视频')).toBeVisible()
  await expect(onTop(phone).getByRole('button', { name: '筛选(1)' })).toBeVisible()
  // A tap on the name of the chosen filter removes it, and the line with the number of results
  // goes with it.
  await onTop(phone).getByRole('button', { name: '安全消防' }).tap()
  await expect(onTop(phone).getByText('找到 7 个相关视频')).toBeHidden()
  // Sets the filter once more, this time to leave the search with both a filter and a text.
  // Browsing must then show films that neither of them holds back.
  await onTop(phone).getByRole('button', { name: '筛选' }).tap()
  await phone.getByRole('tab', { name: '安全消防' }).tap()
  await answer(phone, '确定')
  await phone.getByRole('searchbox').fill('接头')
  await onTop(phone).getByRole('button', { name: '返回浏览' }).tap()
  await expect(onTop(phone).getByText('十秒接好一个头')).toBeVisible()
})

test('a film that fails three times shows an error, and plays once it can be loaded', async ({ world, signIn }) => {
  test.slow()
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  const repaired = world.switches.fail('fileRedirectUrl', '文件服务器繁忙')
  await phone.getByRole('button', { name: '视频', exact: true }).tap()
  // The message appears after the attempts of the app itself have failed. From then on a tap on it
  // is needed to load the film again.
  await expect(present(phone).getByText('加载视频失败')).toBeVisible()
  repaired()
  await present(phone).getByText('加载视频失败').tap()
  await expectPlaying(phone, '7001')
  world.faults.splice(0)
})

test('a broken film next to the current one is requested three times, however often the current one loops', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/home' })
  let requests = 0
  // Refuses the film after the current one and counts the attempts to load it.
  await phone.route(/getFileUrl\?fileName=film-7002\.webm/, route => {
    requests++
    return route.abort()
  })
  await openFeed(phone)
  await expect.poll(() => requests).toBe(3)
  for (let round = 0; round < 3; round++) {
    // Moves the playing film to 0.2 seconds before its end. The wait of a second then lets it
    // begin anew, so three rounds give three loops.
    await onTop(phone).locator('video').evaluateAll(players => {
      for (const player of players as HTMLVideoElement[]) if (!player.paused) player.currentTime = player.duration - 0.2
    })
    await phone.waitForTimeout(1000)
  }
  expect(requests).toBe(3)
})

test('a feed opened by its address is muted until the first tap', async ({ signIn }) => {
  const phone = await signIn('xsdcg', { at: 'mod/main/video?id=7004' })
  // The test waits before its first query, since the browser counts each query as a tap, which would start the sound.
  await phone.waitForTimeout(2500)
  await expect(present(phone).getByRole('img', { name: '播放视频' })).toBeVisible()
  await expect(present(phone)).toHaveAccessibleName('接头质量自查')
  // This query would itself count as a tap, so it comes after the checks of the waiting state.
  expect(await getPlayingVideos(phone)).toEqual([])
  await present(phone).tap({ position: { x: 100, y: 300 } })
  await expectPlaying(phone, '7004')
})

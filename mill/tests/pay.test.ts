/*
 * Checks that the pay a worker sees on one page of the phone agrees with the other pages, and that
 * the rules of pay hold. A test builds a world at a fixed time, logs in phones by username and
 * compares the replies of several endpoints. The phones of one test share its world, so moving
 * that world's clock or approving a request in it changes what later calls return. Figures to be
 * compared must therefore be read in the right order, most of all in the last test.
 */
import { describe, expect, it } from 'vitest'
import { people } from '../world/people/people'
import { phoneOf } from '../phone'
import { createWorld } from '../world'
import { attendanceOf, punchesOf } from '../world/shifts/attendance'
import { habitOn } from '../world/shifts/habits'
import { isWrong, nameOf } from '../world/shifts/punches'
import { shiftOn } from '../world/shifts/roster'
import { startRequest } from '../world/workflow/store'

/**
 * One day of a month. Its income is split over the three amounts that `earned` adds up, and
 * `attendStatus` can hold several codes for the same day.
 */
interface Row {
  workDate: string
  shift: string
  attendStatus: number[]
  dayIncome: number
  mealAllowance: number
  nightShiftAllowance: number
}
/**
 * The optional fields depend on whether the month is still running: on 28 June the card's figure
 * for last month is May's `monthRealIncome`, while June has no `monthRealIncomeDetail`.
 */
interface Month {
  yearMonth: string
  monthIncome: number
  monthRealIncome?: number
  dayIncomeDetails: Row[]
  fullIncome: number
  workAgeIncome: number
  monthRealIncomeDetail?: Record<string, number>
}
type Phone = ReturnType<typeof phoneOf>

const at = (name: string) => `mesmultidata/income/${name}`
/**
 * Rounding to two decimals removes the noise of floating point: 0.1 + 0.2 gives
 * 0.30000000000000004, times 100 rounds to 30, and the result is 0.3. An empty list gives 0.
 */
const sum = (amounts: number[]) => Math.round(100 * amounts.reduce((total, amount) => total + amount, 0)) / 100
const earned = ({ dayIncome, mealAllowance, nightShiftAllowance }: Row) => dayIncome + mealAllowance + nightShiftAllowance

/**
 * Creates a world in which a shift has just ended. Pay grows every second during a shift, so the figures of a running
 * shift can't be compared.
 */
function worldAfterShift() {
  const world = createWorld({ start: '2025-06-28 14:20:00' })
  // The shift that began at 10:00 gives way to the next at 22:00, so half an hour later its
  // figures are final.
  world.clock.set('2025-06-28 22:30:00')
  return world
}

/**
 * A spinning operator, who is paid by output, and a repair worker, who is paid by the shift. The app requests their
 * pay from different endpoints.
 */
const families: [
  string,
  string,
  (phone: Phone, year: string) => Promise<Month[]>,
  (phone: Phone, yearMonth: string, type: number) => Promise<Record<string, number>[]>,
][] = [
  [
    'xsdcg',
    'day/get',
    ({ get }, year) => get(at('month/list'), { year }),
    ({ get }, yearMonth, type) => get(at('month/reward/list'), { yearMonth, type }),
  ],
  [
    'xswxg',
    'X/month/current',
    ({ get }, year) => get(at('X/year'), { year }),
    ({ get }, yearMonth, type) => get(at('X/reward'), { yearMonth, type }),
  ],
  [
    'xskcg',
    'X/month/current',
    ({ get }, year) => get(at('X/year'), { year }),
    ({ get }, yearMonth, type) => get(at('X/reward'), { yearMonth, type }),
  ],
]

// The phone and its world are created once per family, while the tests are collected. The title
// takes the username alone, the first item of the tuple.
describe.each(families)('the pay of %s', (username, card, yearOf, rewardsIn) => {
  const phone = phoneOf(worldAfterShift(), username)
  const ask = () => phone.get(at(card), { workStartTime: '2025-06-28 10:00:00' })

  it('is the same on the first card and on the pages behind it', async () => {
    const reply = await ask()
    // Months come newest first, so on 28 June the first two are June and May.
    const [month, before] = await yearOf(phone, '2025') as [Month, Month]
    const [rewards, punishments] = [await rewardsIn(phone, '2025-06', 0), await rewardsIn(phone, '2025-06', 1)]
    // The two kinds of card name the same amounts differently, and `??` takes whichever is
    // present. The 5 is May, the last month already paid on this date.
    expect([reply.monthIncome ?? reply.income, reply.lastMonthIncome ?? reply.lastMonthActIncome, reply.lastActualIncomeMonth]).toEqual([
      month.monthIncome,
      before.monthRealIncome,
      5,
    ])
    // The list holds punishments as negative amounts but the card shows a positive total, hence
    // the minus: -20 and -5 become 25.
    expect([reply.reward, reply.punishment]).toEqual([
      sum(rewards.map(({ reward }) => reward!)),
      sum(punishments.map(({ punishment }) => -punishment!)),
    ])
    // Rewards and punishments aren't part of the rows, so they are added here. `earned` doesn't
    // round, which is why the comparison allows a difference below 0.005.
    expect(month.monthIncome).toBeCloseTo(
      sum(month.dayIncomeDetails.map(earned)) + month.fullIncome + month.workAgeIncome + reply.reward - reply.punishment,
      2,
    )
    expect([before.dayIncomeDetails, month.monthRealIncomeDetail]).toEqual([[], undefined])
  })
})

it('a shift pays an operator the sum of its row with rewards and deductions, and the ranking begins with the highest pay', async () => {
  const world = worldAfterShift()
  const phone = phoneOf(world, 'zldcg')
  const own = await phone.get(at('day/get'), { workStartTime: '2025-06-28 10:00:00' })
  // Takes the newest row of the newest month, which has to be the shift that `own` was asked for.
  const [
    {
      dayIncomeDetails: [row],
    },
  ] = await phone.get(at('month/list'), { year: 2025 })
  const entries = (
    await Promise.all(
      [0, 1].map(type =>
        phone.get<{ workDate: string, reward?: number, punishment?: number }[]>(at('month/reward/list'), { yearMonth: '2025-06', type }),
      ),
    )
  ).flat()
  // An entry has one of the two fields, and the other defaults to 0. Punishments are already
  // negative, so adding them deducts: a reward of 30 and a punishment of -10 leave 20.
  const extra = entries.filter(({ workDate }) => workDate === row.workDate).map(({ reward = 0, punishment = 0 }) => reward + punishment)
  // Without an entry on that day, the next check would pass even if the card ignored rewards and
  // deductions.
  expect(extra).not.toEqual([])
  expect(own.dayIncome).toBeCloseTo(earned(row) + sum(extra), 2)
  expect(own.inShift).toBe(false)

  const mates = people(world).filter(
    ({ post, factory, group }) => post === phone.person.post && factory === phone.person.factory && group === '甲',
  )
  // The mates' phones all read the same world, so their incomes belong to the same moment and can
  // be ranked.
  const incomes = await Promise.all(
    mates.map(async ({ username, name }) => {
      const { dayIncome, dayIncomeRank } = await phoneOf(world, username).get(at('day/get'), { workStartTime: '2025-06-28 10:00:00' })
      return { name, dayIncome, dayIncomeRank }
    }),
  )
  const [best] = await phone.get(at('rank/list'), { workStartTime: '2025-06-28 10:00:00' })
  const first = incomes.find(({ dayIncomeRank }) => dayIncomeRank === 1)!
  // Three sources must agree: the top of the ranking list, the rank on a worker's own card, and
  // the highest income among the cards.
  expect([first.name, first.dayIncome]).toEqual([best.jobName, Math.max(...incomes.map(({ dayIncome }) => dayIncome))])
})

it('every post pays a living wage, and an absence pays nothing', async () => {
  const world = createWorld({ start: '2025-06-28 14:20:00' })
  // The map is keyed by post, so later people replace earlier ones and one person per post
  // remains. Posts with a headcount of zero are left out.
  const posts = new Map(people(world).filter(({ post }) => post.headcount).map(person => [person.post, person]))
  for (const { username, post } of posts.values()) {
    const months: Month[] = await phoneOf(world, username).get(at('X/year'), { year: 2025 })
    // Months written as year and month sort correctly as text. June is still running and would
    // pull the average down.
    const paid = months.filter(({ yearMonth }) => yearMonth < '2025-06')
    // With no finished month this is 0 / 0, which gives NaN; the condition on the next line keeps
    // it out of the check.
    const average = sum(paid.map(({ monthIncome }) => monthIncome)) / paid.length
    // The average must lie strictly between 4000 and 8000; the message names the post that fails.
    if (paid.length) expect(Math.abs(average - 6000), `${post.name}: ${average}`).toBeLessThan(2000)
    // One of the two codes is enough to make a day count as missed, whatever other codes it has.
    const missed = months[0]!.dayIncomeDetails.filter(({ attendStatus }) => attendStatus.some(code => [7, 10].includes(code)))
    expect(missed.map(earned)).toEqual(missed.map(() => 0))
    // A single missed day in the month costs the whole of `fullIncome`.
    if (missed.length) expect(months[0]!.fullIncome).toBe(0)
  }
})

it('a newcomer isn\'t paid for the month before, and the last month is paid from the 15th on', async () => {
  const world = createWorld({ start: '2025-07-14 14:20:00' })
  const last = async (username: string) =>
    (await phoneOf(world, username).get(at('day/get'), { workStartTime: '2025-07-14 10:00:00' })).lastActualIncomeMonth
  expect([await last('new'), await last('xsdcg')]).toEqual([undefined, 5])
  // Moves the same world to the first second of the 15th, which tests that the boundary is
  // inclusive: June counts as paid from midnight on.
  world.clock.set('2025-07-15 00:00:00')
  expect([await last('new'), await last('xsdcg')]).toEqual([undefined, 6])
})

it('an amount that was paid stays when a punch of that month is corrected late', async () => {
  const world = createWorld({ start: '2025-06-18 14:20:00' })
  const days = ['2025-05-26', '2025-05-27', '2025-05-28', '2025-05-29', '2025-05-30']
  // Finds the first person and day for which the habit is a forgotten punch and the day therefore
  // counts as an absence. All the days are in May, which has been paid by 18 June. If there is no
  // such pair, the destructuring throws.
  const [person, day] = people(world).flatMap(person => days.map(day => [person, day] as const)).find(([person, day]) =>
    habitOn(world, person, day) === '未打卡' && attendanceOf(world, person, day).status === '旷工')!
  const month = async () =>
    (await phoneOf(world, person.username).get<Month[]>(at('month/list'), { year: 2025 })).find(({ yearMonth }) => yearMonth === '2025-05')
  // Has to be read before the request is approved, or there would be nothing to compare with.
  const before = await month()
  const missed = punchesOf(world, person, shiftOn(world, person, day)!).find(isWrong)!
  // Approves the steps by writing the decisions straight into the request, in the name of the
  // first approver of each step.
  for (const step of startRequest(world, 'P002', person, {}, nameOf(day, missed)).steps)
    step.decision = { by: step.approvers[0]!, hasApproved: true, opinion: '', at: world.now() }
  // Proves that the correction took effect. Otherwise the unchanged pay below would say nothing.
  expect(attendanceOf(world, person, day).status).toBe('正常')
  expect(await month()).toEqual(before)
})

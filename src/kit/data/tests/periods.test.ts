/*
 * Checks which shift, day, month, year or range of days a page begins with, which ones it offers
 * and when it moves on to the next. A test sets the lists of shifts in the mill object, opens a
 * period, moves the mocked clock and reads label, selected, entries or params. The mocked apiGet
 * turns the short notation of the lists into shifts and counts requests. Lists arrive
 * asynchronously, so tests that depend on them wait with settled() first. Pinia, clock and mill
 * are set up afresh before each test.
 */
import { createPinia, disposePinia, getActivePinia, setActivePinia } from 'pinia'
import { nextTick } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { useDateRange } from '../useDateRange'
import { usePeriod } from '../usePeriod'
import type { ShiftKind, ShiftOptions } from '../useShifts'
import { inPage, page, platform, settled, time } from './inPage'

/**
 * An Error in a list makes its request fail, and a promise that never resolves keeps the plan
 * loading.
 */
const mill = vi.hoisted(() => ({
  role: 'XSWXG_USER',
  groupName: '乙班',
  own: [] as string[] | Error,
  planned: [] as string[] | Error | Promise<never>,
  requests: 0,
}))

vi.mock('@/platform', async () => (await import('./inPage')).platform)
vi.mock('@/core', async () => ({
  ...await vi.importActual<object>('@/core/formats'),
  ...await vi.importActual<object>('@/core/requests/readers'),
  useOpenPage: () => page,
  onSessionEnd: () => {},
  useSystemStore: () => ({ currentRole: mill.role, sessionInfo: { userId: 'u1', groupName: mill.groupName } }),
  apiGet: async (url: string) => {
    // Counted before the reply is chosen, so that failed and hanging requests count, too.
    mill.requests++
    const reply = url.includes('hisToToday') ? mill.own : await mill.planned
    if (reply instanceof Error) throw reply
    return reply.map(shiftFrom)
  },
}))

/**
 * Returns the shift of twelve hours that starts at a time: "05-03 10" is 10:00 on 3 May. "05-03 day" is the shift of day
 * workers, which starts at 10:00, too.
 */
function shiftFrom(start: string) {
  const [day, hour] = start.split(' ')
  // "05-03 10" ends at "2024-05-03 22", while "05-02 22" ends at "2024-05-03 10". Other starts,
  // such as "08" or "day", also end at 10:00 on the next day. The month of that day is fixed to
  // May, so these starts must lie in May and before its last day.
  const end = hour === '10' ? `2024-${day} 22` : `2024-05-${String(Number(day!.slice(3)) + 1).padStart(2, '0')} 10`
  // Among the default shifts only "05-02 22" belongs to group 乙, that of the default user. Hence
  // the tests of the user's own shifts expect 05-02 晚, although 05-03 早 is running.
  return {
    planStartTime: `2024-${day}`,
    planStartTimeX: `2024-${start.replace('day', '10')}:00:00`,
    planEndTimeX: `${end}:00:00`,
    shiftCodeName: hour === '10' ? '早班' : '晚班',
    shiftGroupCode: { '05-02 22': '乙', '05-02 10': '' }[start] ?? '甲',
    ...hour === 'day' && { shiftCodeName: '白班', shiftGroupCode: '', shiftType: 1 },
  }
}

beforeEach(() => {
  // A new Pinia keeps the shifts loaded in one test from reaching the next.
  setActivePinia(createPinia())
  // 15:00 lies within the shift from 10:00 to 22:00, so 05-03 早 is the running one unless a test
  // moves the clock.
  time.value = new Date('2024-05-03T15:00')
  Object.assign(mill, {
    role: 'XSWXG_USER',
    groupName: '乙班',
    own: ['05-03 10', '05-02 22', '05-02 10'],
    planned: [],
    requests: 0,
  })
})

// The store would go on asking for new shifts.
afterEach(() => disposePinia(getActivePinia()!))

const open = (kind: ShiftKind, options?: ShiftOptions) => inPage(() => usePeriod(kind, options))[0]

describe('the shift of a page', () => {
  // In the labels 早 is the shift from 10:00 and 晚 the one from 22:00. A requested start at one of
  // these hours is accepted even if no list has it, as in 2099, but 12:34:56 is not. A page
  // without a valid choice asks for one with 请选择. If the shift is fixed, there is nothing to
  // choose and the label is 暂无排班.
  it.each<[string, ShiftKind, ShiftOptions, string | null]>([
    ['is the running one', 'shift', {}, '05-03 早'],
    ['is the requested one', 'shift', { asked: '2024-05-02 22:00:00' }, '05-02 晚'],
    ['is empty if the requested one is unknown', 'shift', { asked: '2024-05-01 12:34:56' }, '请选择'],
    ['can be a coming one', 'shift', { asked: '2099-01-01 10:00:00' }, '01-01 早'],
    ['is empty among the planned ones if the requested one is unknown', 'plannedShift', { asked: 'soon' }, '请选择'],
    ['is empty until the user chooses one, if the page says so', 'shift', { fallback: false }, '请选择'],
    ['is empty if no other is visible', 'shift', { asked: 'soon', fixed: true }, '暂无排班'],
    ['can come from another list, however old it is', 'shift', { asked: '2024-01-20 22:00:00' }, '01-20 晚'],
    ['is one that the user works', 'ownShift', {}, '05-02 晚'],
    ['is the last finished one if only finished ones have figures', 'halfDay', { finished: 'only' }, '05-02 晚'],
    ['is the last finished one at first', 'shift', { finished: 'first' }, '05-02 晚'],
    ['is a day, even if a shift was requested', 'day', { asked: '2024-05-01 22:00:00' }, '05-01'],
    ['is the requested day, however old it is', 'day', { asked: '2023-12-24' }, '12-24'],
    ['is the requested coming day', 'day', { asked: '2024-05-07' }, '05-07'],
    ['is empty if the requested day doesn\'t exist', 'day', { asked: '2023-13-24' }, '请选择'],
    ['is the running production day', 'productionDay', {}, '05-03'],
    ['is the requested production day, however old it is', 'productionDay', { asked: '2023-12-24' }, '12-24'],
    ['is the day of the running shift', 'shiftDay', {}, '05-03'],
  ])('%s', async (_, kind, options, label) => {
    const period = open(kind, options)
    await settled()
    expect(period.label).toBe(label)
  })

  it.each(['天山园区', ''])('is the newest one for a user whose group "%s" is in no shift', async groupName => {
    mill.groupName = groupName
    const shift = open('ownShift')
    await settled()
    // All three shifts remain on offer, and the newest takes the place of the missing own one.
    expect([shift.label, shift.entries.length]).toEqual(['05-03 早', 3])
  })

  it('is the running one if the back end sends only the user\'s shifts, even if another group works it', async () => {
    // The shifts between these two are absent from the list. The running one belongs to group 甲
    // and is chosen nevertheless, though the user is in 乙.
    mill.own = ['05-04 10', '05-02 22']
    time.value = new Date('2024-05-04T15:00')
    const shift = open('ownShift')
    await settled()
    expect([shift.label, shift.entries.length]).toEqual(['05-04 早', 2])
  })

  it('is one that the user works, even if the back end also sends the shifts of cleaners and day workers', async () => {
    // Eight shifts are sent, but "05-03 10" twice, so the list has seven entries. Those that start
    // at 07:00 or 08:00 are listed but not chosen.
    mill.own = ['05-03 10', '05-03 10', '05-03 08', '05-03 07', '05-02 22', '05-02 10', '05-02 08', '05-02 07']
    const [own, all] = [open('ownShift'), open('shift')]
    await settled()
    expect([own.label, all.label, all.entries.length]).toEqual(['05-02 晚', '05-03 早', 7])

    // The new shift has to be in the reply before the clock passes 22:00, because the move of the
    // clock is what leads to the new request.
    mill.own = ['05-03 22', ...mill.own]
    time.value = new Date('2024-05-03T22:00:05')
    await settled()
    expect(all.label).toBe('05-03 晚')
  })

  it('is one of twelve hours, in whatever order the back end sends it and that of day workers', async () => {
    // A "day" shift has the same start as the one from "10" on that date, so the start alone can't
    // tell them apart. It comes before its twin here, which shows that the first one sent doesn't
    // win.
    mill.own = ['05-02 day', '05-02 10', '05-02 22', '05-03 day', '05-03 10']
    const [shift, planned] = [open('shift'), open('plannedShift')]
    await settled()
    // The end proves which of the two was kept: 22:00 on 3 May belongs to the shift of twelve
    // hours, whereas the one of day workers would end on 4 May.
    expect([shift.label, shift.params?.planEndTimeX, planned.label]).toEqual(['05-03 早', '2024-05-03 22:00:00', '05-02 晚'])
    expect(shift.entries.map(({ label }) => label)).toEqual(['05-03 早', '05-02 晚', '05-02 早'])
  })

  // There is no settled() here: the half days are known at once, without waiting for a list.
  // Picking the running one has no effect, because its entry is disabled.
  it('isn\'t the running one before that has figures, even if it is chosen', () => {
    const shift = open('halfDay', { finished: 'only' })
    shift.pick('2024-05-03 10:00:00')
    expect([shift.selected, shift.entries[0]!.disabled]).toEqual(['2024-05-02 22:00:00', true])
  })

  it('stays as chosen while the list changes', async () => {
    const shift = open('shift', { asked: '2024-05-02 22:00:00' })
    // Until the list arrives, params is null, so a page has nothing to send a request with, and
    // the label is blank.
    expect([shift.params, shift.label]).toEqual([null, ''])
    await settled()
    shift.pick('2024-05-02 10:00:00')
    mill.own = ['05-03 22', '05-03 10', '05-02 22', '05-02 10']
    time.value = new Date('2024-05-03T22:01')
    await settled()
    expect([shift.entries.length, shift.selected]).toEqual([4, '2024-05-02 10:00:00'])
    // Picking null drops the user's choice and returns to the shift the page was opened for, not
    // to the running one.
    shift.pick(null)
    expect(shift.selected).toBe('2024-05-02 22:00:00')
  })

  // A requested shift that is the running one counts as "the running one" and moves on, unless
  // stays or fixed holds it. fixed holds only a requested shift: without one, the period follows
  // the clock. stays holds in both cases.
  it.each<[string, ShiftKind, ShiftOptions, string]>([
    ['goes on with the next one', 'shift', { asked: '2024-05-03 10:00:00' }, '05-03 晚'],
    ['goes on with the next day', 'shiftDay', { asked: '2024-05-03' }, '05-04'],
    ['stays if it was an earlier one', 'halfDay', { asked: '2024-05-02 22:00:00' }, '05-02 晚'],
    ['stays in a form', 'halfDay', { asked: '2024-05-03 10:00:00', stays: true }, '05-03 早'],
    ['stays if the user can\'t choose another one', 'halfDay', { asked: '2024-05-03 10:00:00', fixed: true }, '05-03 早'],
    ['goes on if it was neither requested nor chosen', 'halfDay', { fixed: true }, '05-03 晚'],
    ['stays in a form without a requested one', 'halfDay', { stays: true }, '05-03 早'],
  ])('that was the running one when the page opened %s', async (_, kind, options, label) => {
    const shift = open(kind, options)
    await settled()
    // A shift day changes at 10:00 and not at 22:00, so its case needs the first shift of 4 May
    // and a later clock.
    mill.own = kind === 'shiftDay' ? ['05-04 10', '05-03 22', '05-03 10'] : ['05-03 22', '05-03 10']
    time.value = new Date(kind === 'shiftDay' ? '2024-05-04T10:00:05' : '2024-05-03T22:00:05')
    await settled()
    expect(shift.label).toBe(label)
  })

  it('goes on with the next one after the user has returned to the running one', async () => {
    const shift = open('halfDay')
    shift.pick('2024-05-02 22:00:00')
    // Picking the running shift means following it again, so the earlier choice no longer holds
    // the period back.
    shift.pick('2024-05-03 10:00:00')
    time.value = new Date('2024-05-03T22:00:05')
    expect(shift.label).toBe('05-03 晚')
  })

  it('goes on with the next one even if the page was opened for an earlier one, until the user chooses again', () => {
    const shift = open('halfDay', { asked: '2024-05-02 22:00:00' })
    shift.pick('2024-05-03 10:00:00')
    time.value = new Date('2024-05-03T22:00:05')
    expect(shift.label).toBe('05-03 晚')
    // By now the shift from 10:00 is a past one. The same pick that meant "follow" before 22:00
    // now pins that shift.
    shift.pick('2024-05-03 10:00:00')
    expect(shift.label).toBe('05-03 早')
  })

  it('is the new one once the former has ended, with one request for all components', async () => {
    open('shift')
    await settled()
    // Opening takes two requests, one for the shifts up to today and one for the plan.
    expect(mill.requests).toBe(2)
    mill.own = ['05-03 22', '05-03 10']
    time.value = new Date('2024-05-03T22:00')
    const [shift, half] = [open('shift'), open('halfDay')]
    await settled()
    open('shift')
    // The change of shift adds one more pair of requests, 2 + 2 = 4, although three more
    // components were opened around it. They share the list in the store.
    expect([shift.label, half.label, mill.requests]).toEqual(['05-03 晚', '05-03 晚', 4])
  })

  it('is the one for which the user was called in while the app was in the background', async () => {
    // The running shift is missing at first, as the user wasn't due to work it.
    mill.own = ['05-02 22']
    const shift = open('shift')
    await settled()
    platform.inFront.value = false
    await settled()
    mill.own = ['05-03 10', '05-02 22']
    time.value = new Date('2024-05-03T15:05')
    // The clock moves only from 15:00 to 15:05, so no shift ends. The return to the foreground is
    // what makes the list load again.
    platform.inFront.value = true
    await settled()
    expect(shift.label).toBe('05-03 早')
  })

  it('is the new one also on a phone whose clock is ahead of the back end', async () => {
    const shift = open('shift')
    await settled()
    const goOnTo = async (clock: string) => {
      time.value = new Date(`2024-05-03T${clock}`)
      await settled()
    }
    await goOnTo('22:00:10')
    // The first move of the clock still met the old list, as if the back end hadn't reached 22:00
    // yet. The new shift appears only now.
    mill.own = ['05-03 22', ...mill.own as string[]]
    await goOnTo('22:00:30')
    await goOnTo('22:00:50')
    // Six requests are the pair on opening and two more pairs, so not each of the three moves of
    // the clock asks again.
    expect([shift.label, mill.requests]).toEqual(['05-03 晚', 6])
  })

  // A rawMessage of "timeout" sets a slow network apart from other failures. In all three cases
  // params stays null, and that is what keeps a page from sending its own request.
  it.each<[string, string[] | Error, string]>([
    ['there are no shifts', [], '暂无排班'],
    ['the list failed to load', new Error('refused'), '加载失败'],
    ['the network was too slow', Object.assign(new Error('offline'), { rawMessage: 'timeout' }), '网络超时'],
  ])('has a reason and sends no request if %s', async (_, own, label) => {
    mill.own = own
    const shift = open('shift')
    await settled()
    expect([shift.label, shift.selected, shift.params]).toEqual([label, null, null])
  })

  it('can lie ahead in the plan, but begins with the latest one that the user works', async () => {
    // "05-03 10" is in both lists but appears once, so three planned and three past shifts make
    // five entries, newest first.
    mill.planned = ['05-03 10', '05-03 22', '05-04 10']
    const shift = open('plannedShift')
    await settled()
    expect([shift.entries.map(entry => entry.label), shift.label]).toEqual([
      ['05-04 早', '05-03 晚', '05-03 早', '05-02 晚', '05-02 早'],
      '05-02 晚',
    ])
  })

  // The two lists are requested separately. A plan that fails or never arrives must not hold up
  // the shifts that are already known.
  it.each([
    ['failed to load', new Error('refused')],
    ['is still loading', new Promise<never>(() => {})],
  ])('is known even if the plan %s', async (_, plan) => {
    mill.planned = plan
    const [shift, planned] = [open('shift'), open('plannedShift')]
    await settled()
    expect([shift.label, planned.label]).toEqual(['05-03 早', '05-02 晚'])
  })

  it('is empty while all shifts lie ahead in the plan', async () => {
    mill.own = []
    // A coming shift is never chosen by itself, so with nothing but 15 May in the plan the
    // selection stays null.
    mill.planned = ['05-15 10']
    const shift = open('plannedShift')
    await settled()
    expect([shift.label, shift.selected]).toEqual(['暂无排班', null])
  })

  it('is today\'s in a list from the requested day to the last one in the plan', () => {
    const [day] = inPage(() => usePeriod('day', { back: 365, ahead: 2 }))
    // 365 days back, today and 2 ahead make 368 entries, newest first. 2024 is a leap year, so 365
    // days before 3 May 2024 is 4 May 2023.
    expect([day.label, day.entries.length, day.entries[0]!.value, day.entries.at(-1)!.value]).toEqual([
      '05-03',
      368,
      '2024-05-05',
      '2023-05-04',
    ])
    // 05-04 occurs twice in this list, in 2024 and in 2023, and the older one carries its year.
    // 12-24 is labelled without it.
    expect([day.entries.at(-1)!.label, open('day', { asked: '2023-12-24' }).label]).toEqual(['2023-05-04', '12-24'])
    day.pick('2024-05-05')
    // A calendar day runs from midnight to midnight, unlike shifts, which change at 10:00 and
    // 22:00.
    expect(day.params).toEqual({ planStartTime: '2024-05-05', planStartTimeX: '2024-05-05 00:00:00', planEndTimeX: '2024-05-06 00:00:00' })
  })

  it('is one of the mills for the park manager, who has no shifts', () => {
    mill.role = 'YQZ_USER'
    // No request is sent and nothing is awaited: the shift follows from the clock alone.
    expect([open('shift').label, mill.requests]).toEqual(['05-03 早', 0])
  })
})

describe('months and years', () => {
  // A date or the start of a shift is cut to its month. Without a request the present month is
  // used, but one that can't be read, such as "soon", selects nothing instead of falling back to
  // it.
  it.each([
    ['2024-02-17', '2024-02'],
    ['2024-07-01', '2024-07'],
    ['2024-02-17 22:00:00', '2024-02'],
    [undefined, '2024-05'],
    ['', null],
    ['soon', null],
  ])('opened for %s show %s', (asked, month) => {
    expect(inPage(() => usePeriod('month', { asked }))[0].selected).toBe(month)
  })

  it('begin with the present one, also after it has ended, and go back to the requested one', async () => {
    // The requested month lies further back than 5 months, so the list is extended to reach it:
    // December 2022, twelve months of 2023 and five of 2024 make 18.
    const [month] = inPage(() => usePeriod('month', { asked: '2022-12-24', back: 5 }))
    expect([month.entries[0]!.value, month.entries.length, month.label, month.params]).toEqual([
      '2024-05',
      18,
      '2022年12月',
      { yearMonth: '2022-12' },
    ])
    time.value = new Date('2024-06-01T00:10')
    await nextTick()
    expect([month.entries[0]!.value, month.label]).toEqual(['2024-06', '2022年12月'])
    // It is 00:10 on 1 June, when the last night shift of May still runs. May therefore counts as
    // the running month, and this period moves on to June at 10:00, while the fixed one stays.
    const [running] = inPage(() => usePeriod('month', { asked: '2024-05-17' }))
    const [fixed] = inPage(() => usePeriod('month', { asked: '2024-05-17', fixed: true }))
    time.value = new Date('2024-06-01T10:00')
    expect([month.label, running.label, fixed.label]).toEqual(['2022年12月', '2024年6月', '2024年5月'])
    const [year] = inPage(() => usePeriod('year'))
    expect([year.params, year.entries.at(-1)]).toEqual([{ year: '2024' }, { value: '2014', label: '2014年' }])
  })
})

describe('in the first hours of a month or year, while the last night shift runs', () => {
  // The four expected values belong to the four periods below, in their order. At 09:59 on 1 June
  // a plain month is still May, as no shift of June has begun. With ahead or daily it follows the
  // date and is June from midnight on.
  it.each<[string, string, string[]]>([
    ['2024-06-01T09:59', 'figures begin with the last one', ['2024-05', '2024-06', '2024-06', '2024']],
    ['2024-06-01T10:00', 'figures begin with the new one once it has a shift', ['2024-06', '2024-06', '2024-06', '2024']],
    ['2025-01-01T00:30', 'so do those of a year', ['2024-12', '2025-01', '2025-01', '2024']],
  ])('%s: %s, but calendars and data without shifts follow the date', (now, _, begun) => {
    time.value = new Date(now)
    const [periods] = inPage(() => [
      usePeriod('month'),
      usePeriod('month', { ahead: 1 }),
      usePeriod('month', { daily: true }),
      usePeriod('year'),
    ])
    expect(periods.map(({ selected }) => selected)).toEqual(begun)
  })
})

describe('a range of days', () => {
  // Both ends count: 26 April to 2 May are seven days, the default length. The limit in most
  // applies to proposed ranges but not to a requested one, so the 90 days from 1 February to 30
  // April stay whole. If start and end are swapped, the requested end is kept and the seven days
  // up to it are taken: 14 to 20 April.
  it.each<[string, Parameters<typeof useDateRange>[0], string]>([
    ['of a week ends yesterday', {}, '2024-04-26 2024-05-02'],
    ['may end today', { until: 'today' }, '2024-04-27 2024-05-03'],
    ['ends today at first, even if coming days can be chosen', { until: 7, days: 1 }, '2024-05-03 2024-05-03'],
    ['can cover several months', { most: { months: 2 } }, '2024-03-02 2024-05-02'],
    [
      'is the requested one, however long it is',
      { asked: { startDate: '2024-02-01', endDate: '2024-04-30' }, most: 30 },
      '2024-02-01 2024-04-30',
    ],
    ['with a requested end ends on that day', { asked: { startDate: '2024-04-20', endDate: '2024-05-03' } }, '2024-04-20 2024-05-02'],
    ['requested in the wrong order becomes a week', { asked: { startDate: '2024-04-30', endDate: '2024-04-20' } }, '2024-04-14 2024-04-20'],
  ])('%s', (_, options, days) => {
    // The values are joined in the order of the keys, so params must have its start before its
    // end.
    expect(Object.values(inPage(() => useDateRange(options))[0].params).join(' ')).toBe(days)
  })

  it('ends with the last whole day: until 10:00 yesterday\'s night shift runs', () => {
    const endAt = (clock: string) => {
      time.value = new Date(`2024-05-03T${clock}`)
      return inPage(() => useDateRange())[0].params.endDate
    }
    // The night shift that began on 2 May ends at 10:00 on 3 May. A minute earlier 2 May isn't
    // complete, and the range ends on 1 May.
    expect([endAt('09:59'), endAt('10:00')]).toEqual(['2024-05-01', '2024-05-02'])
  })

  it('moves on with the date until the user chooses another one', async () => {
    const [range] = inPage(() => useDateRange({ most: { months: 1 } }))
    const seenOn = async (day: string) => {
      time.value = new Date(`${day}T12:00`)
      await nextTick()
      return range.params.endDate
    }
    // At noon on 4 May the last whole day is 3 May. One month from 3 February reaches 3 March,
    // which in the leap year 2024 is 27 + 3 = 30 days with both ends counted.
    expect([await seenOn('2024-05-04'), range.mostFrom(new Date('2024-02-03T00:00'))]).toEqual(['2024-05-03', 30])
    range.pick([new Date('2024-05-01T00:00'), new Date('2024-05-02T00:00')])
    // The date has moved on to 5 May, but the picked end stays.
    expect(await seenOn('2024-05-05')).toBe('2024-05-02')
  })
})

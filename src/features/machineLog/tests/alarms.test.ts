/*
 * Checks how alarms are merged, read, sorted and shown, without a network. `apiGet` is replaced by
 * a lookup in `lists` by the start of the shift, and the clock is fixed. The reader passed to
 * `apiGet` still runs on the rows, so the tests of `getAlarms` cover the reading of the fields
 * too. The tests of the columns need an active Pinia instead.
 */
import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { Reader } from '@/core'
import { cellText, sortRows } from '@/kit'
import { getAlarms } from '../api'
import { alarmColumns } from '../parts/alarmColumns'

const alarm = (alarmName: string, startTime: string, isRestore: number) => ({ machineName: '12', alarmName, startTime, isRestore })
/**
 * One object stands in two shifts below, so the same alarm arrives twice.
 */
const lasting = alarm('断纱', '2025-06-18 09:50:00', 0)

/** A back end that lists an alarm in each shift in which it lasts. */
const lists: Record<string, object[]> = {
  '2025-06-16 10:00:00': [{ ...alarm('断纱', '2025-06-16 11:00:00', 1), processName: 'WP_Spinning' }],
  '2025-06-18 10:00:00': [alarm('门开', '2025-06-18 11:00:00', 1), lasting],
  '2025-06-17 22:00:00': [lasting, alarm('缺管', '2025-06-17 23:00:00', 0)],
}
vi.mock('@/core', async original => ({
  ...await original<object>(),
  // A shift without an entry gives an empty list, not an error.
  apiGet: async ({ params }: { params: { planStartTimeX: string } }, read: Reader<unknown>) => read(lists[params.planStartTimeX] ?? []),
}))
// This lies between 10:00 and 22:00 on 06-18, so the shift of the first test is still running, and
// that of the second has ended.
vi.mock('@/platform', async original => ({ ...await original<object>(), now: () => new Date('2025-06-18T14:20:00') }))

it('open alarms stand first, the longest before the others, and one that lasts over a change of shift is listed once', async () => {
  const shift = { planStartTime: '2025-06-18', planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' }
  // 缺管 has been open since 23:00 the evening before, 断纱 since 09:50. 门开 has ended (`isRestore` is
  // 1) and comes last. 断纱 is in both lists but gets no label of an earlier shift, since the
  // requested shift lists it too.
  expect((await getAlarms(shift)).map(({ alarmName, earlierShift }) => [alarmName, earlierShift])).toEqual([
    ['缺管', '06-17 晚'],
    ['断纱', undefined],
    ['门开', undefined],
  ])
})

it('a process is named, also if the back end sends its code', async () => {
  const shift = { planStartTime: '2025-06-16', planStartTimeX: '2025-06-16 10:00:00', planEndTimeX: '2025-06-16 22:00:00' }
  expect(await getAlarms(shift)).toMatchObject([{ processName: '细纱' }])
})

it('alarms without a duration count as the shortest', () => {
  setActivePinia(createPinia())
  const columns = alarmColumns({ sort: true })
  const alarms = ['35', undefined, '10', undefined, '90'].map(durationTime => ({ durationTime }))
  const sorted = sortRows(alarms, columns, { column: 'durationTime', direction: 'asc' })
  expect(sorted.map(({ durationTime }) => durationTime)).toEqual([undefined, undefined, '10', '35', '90'])
})

it.each([
  ['1小时5分', '1小时5分'],
  ['1天30秒', '1天30秒'],
  ['00:13:45', '00:13:45'],
  ['35', '35'],
  [undefined, '--'],
])('the duration %j is shown as the back end has written it', (durationTime, shown) => {
  setActivePinia(createPinia())
  const column = alarmColumns().find(({ key }) => key === 'durationTime')!
  expect(cellText(column, { startTime: '2025-06-18 09:50:00', durationTime }, 1)).toBe(shown)
})

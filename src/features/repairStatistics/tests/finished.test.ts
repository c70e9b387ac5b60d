import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { getFinishedOfDay } from '../api'
import { dayLabel, percentFinished } from '../model/finished'
import { leaderColumns } from '../parts/columns'

vi.mock('@/core', async original => ({
  ...(await original<object>()),
  apiGet: async () => ({ totalNum: 12, manualNum: null, abnormalNum: 9, finishedRate: 75, manualTaskList: null }),
}))

it('counts nothing as 0 where the back end names no number', async () => {
  expect(await getFinishedOfDay({ dayTime: '2025-06-18' })).toMatchObject({
    figures: { total: 12, manual: 0, alarms: 9, rate: 75 },
    manual: [],
    alarms: [],
  })
})

it.each([
  ['a percentage', 96.9, [2394, 2471], 96.9],
  ['a share', 0.29, [29, 100], 29],
  ['all, as a share', 1, [28, 28], 100],
  ['one in a hundred, as a percentage', 1, [1, 100], 1],
  ['less than that', 0.4, [1, 250], 0.4],
  ['none', 0, [0, 12], 0],
  ['a share without counts beside it', 0.5, [0, 0], 50],
  ['a long fraction', 66.666, [2, 3], 66.7],
])('the finish rate may come as %s', (_, rate, [finished, total], percent) => {
  expect(percentFinished(rate, finished!, total!)).toBe(percent)
})

it.each([
  ['2025-06-05', '5日'],
  ['2025-06-05 00:00:00', '5日'],
  [17, '17日'],
  ['7', '7日'],
  ['', '--'],
  ['soon', '--'],
])('the day of %s is %s', (date, label) => {
  expect(dayLabel(date)).toBe(label)
})

const mechanic = { mechanicName: '程刚', mechanicGrabTime: '2025-06-18 10:10:00', mechanicCompleteTime: '2025-06-18 10:30:00' }
const electrician = { electricName: '金军', electricGrabTime: '2025-06-18 10:40:00', electricCompleteTime: '2025-06-18 11:00:00' }

it.each([
  ['both', { ...mechanic, ...electrician }, '程刚 2025-06-18 10:10:00 2025-06-18 10:30:00', '金军 2025-06-18 10:40:00 2025-06-18 11:00:00'],
  ['a mechanic', mechanic, '程刚 2025-06-18 10:10:00 2025-06-18 10:30:00', '程刚 2025-06-18 10:10:00 2025-06-18 10:30:00'],
  ['an electrician', electrician, '金军 2025-06-18 10:40:00 2025-06-18 11:00:00', '金军 2025-06-18 10:40:00 2025-06-18 11:00:00'],
])('of what %s worked on, leaders read the mechanic’s part, those of the electricians theirs', (_, work, forLeaders, forElectricians) => {
  setActivePinia(createPinia())
  const texts = [false, true].map(electricFirst => {
    const col = leaderColumns({ electricFirst })
    return [col.worker().value!, col.grabTime().value!, col.doneTime().value!].map(cell => cell({ taskId: '1', ...work })).join(' ')
  })
  expect(texts).toEqual([forLeaders, forElectricians])
})

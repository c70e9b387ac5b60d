/*
 * Checks the model's pure functions with hand-made changes that set only the fields a case needs.
 * Cases without `toldAt` keep the remaining minutes fixed; the sorting cases compare whole lists,
 * so ties and missing values show their place as well.
 */
import { describe, expect, it } from 'vitest'
import { now } from '@/platform'
import { byLateness, byLayers, byTime, byTrack, compareStates, isUrgent, lateness, placeOf, readTrackNo, stateOf, type RovingChange } from '../model'

it.each<[string, RovingChange]>([
  ['completed', { taskStatus: 9, joinStartTime: '2025-06-18 14:00:00' }],
  ['joined', { taskStatus: 1, joinStartTime: '2025-06-18 14:00:00', joinStatus: 9 }],
  ['joinable', { joinStartTime: '2025-06-18 14:00:00', joinStatus: 0 }],
  ['pending', { joinStartTime: '', joinStatus: 9 }],
])('a change is %s', (state, change) => {
  expect(stateOf(change)).toBe(state)
})

// Both limits of `isUrgent` are exclusive, so 0 and 15 are not urgent. `undefined` becomes NaN,
// which fails each comparison and so counts as neither late nor urgent.
it.each<[RovingChange['remainingMinute'], string, boolean]>([
  [-12, '12分钟', false],
  [-2.5, '2.5分钟', false],
  [0, '--', false],
  [14.9, '--', true],
  [15, '--', false],
  [undefined, '--', false],
])('a change with %j remaining minutes is late by %s', (remainingMinute, late, urgent) => {
  expect(lateness({ remainingMinute })).toBe(late)
  expect(isUrgent({ remainingMinute })).toBe(urgent)
})

it('the minutes of a late change increase until it is done', () => {
  // Three minutes have passed since `toldAt`, so -12 becomes -15. With status 9 the change is no
  // longer pending, and the count stays at -12.
  const change = { remainingMinute: -12, toldAt: now().getTime() - 3 * 60_000 }
  expect(lateness(change)).toBe('15分钟')
  expect(lateness({ ...change, taskStatus: 9 })).toBe('12分钟')
})

it.each([[3, '3'], ['3号轨道', '3'], ['', undefined]])('the track %j has the number %s', (sent, track) => expect(readTrackNo(sent)).toBe(track))

describe('changes are sorted', () => {
  const inOrder = (field: keyof RovingChange, values: RovingChange[typeof field][], keyOf: (change: RovingChange) => number) =>
    values
      .map(value => ({ [field]: value }) as RovingChange)
      .sort((one, other) => (keyOf(one) === keyOf(other) ? 0 : keyOf(one) - keyOf(other)))
      .map(change => change[field])

  it('by layers: empty bobbins first, unknown ones last', () => {
    // "-0.5" is raised to 0, so it ties with 无纱 and "0", and the stable sort keeps those three in
    // the order given.
    expect(inOrder('coarseYarnLayer', ['2', '?', '无纱', '', '1.5层', '-0.5', '0'], byLayers)).toEqual(['无纱', '-0.5', '0', '1.5层', '2', '?', ''])
  })
  it('by track', () => expect(inOrder('trackNo', [undefined, '5号', '2'], byTrack)).toEqual(['2', '5号', undefined]))
  it('by delay, the longest first', () =>
    expect(inOrder('timeOutMinute', ['0', '5', undefined, '30分钟'], byLateness)).toEqual(['30分钟', '5', '0', undefined]))
  it('by time, or by remaining minutes if there is no time', () => {
    const changes: RovingChange[] = [
      { taskId: '1' },
      { taskId: '2', remainingDateTime: '2025-06-18T15:00:00' },
      { taskId: '3', remainingDateTime: '2025-06-18 14:00:00' },
      { taskId: '4', remainingMinute: 5 },
    ]
    // Minutes and milliseconds share one scale here: 5 is far below a timestamp of 2025, so change
    // 4 leads. Change 1 has neither and gets the largest key.
    expect(changes.sort((one, other) => byTime(one) - byTime(other)).map(({ taskId }) => taskId)).toEqual(['4', '3', '2', '1'])
  })
  it('by state, and then by time', () => {
    const begun = { joinStartTime: '2025-06-18 14:00:00' }
    const changes: RovingChange[] = [
      { taskId: '6', remainingMinute: 9 }, { taskId: '5', remainingMinute: 3 }, { taskId: '4', ...begun }, { taskId: '3', ...begun, joinStatus: 9 },
      { taskId: '2', taskStatus: 9 }, { taskId: '1', taskStatus: 9, finishTime: '2025-06-18 13:00:00' },
    ]
    expect(changes.sort(compareStates).map(({ taskId }) => taskId)).toEqual(['1', '2', '3', '4', '5', '6'])
  })
})

// In the first case the last worker with changes has rank 3, so both workers without one get 4
// instead of 4 and 5. If nobody has a change, all get 1.
it.each([
  [[[1, 5], [2, 3], [2, 3], [3, 1], [4, 0], [5, 0]], [1, 2, 2, 3, 4, 4]],
  [[[1, 0], [2, 0]], [1, 1]],
])('workers keep the places that the back end gives, and those without a change share one: %j', (sent, places) => {
  const changers = sent.map(([rank, count]) => ({ rank, count }))
  expect(changers.map(changer => placeOf(changer, changers))).toEqual(places)
})

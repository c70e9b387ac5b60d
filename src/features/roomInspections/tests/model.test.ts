/*
 * Checks the pure functions of the model with small tables of input and expected result. They
 * cover how typed scores are cleaned, how levels and progress are computed, and how plans, shifts
 * and rooms are read although the back end sends them under varying names.
 */
import { expect, it } from 'vitest'
import { cleanScore, dayOf, findPlanned, hoursOf, levelOf, nameOf, progressOf, readPlan, readResidentShift } from '../model'

// Characters other than digits are dropped, a leading zero goes, and 999 is capped at 100. Input
// without digits becomes empty, not 0.
it.each([['7a5', '75'], ['080', '80'], ['999', '100'], ['0', '0'], ['abc', '']])('the typed score %s becomes %s', (typed, score) => {
  expect(cleanScore(typed)).toBe(score)
})

// Both limits belong to the better level: 80 is still '1' and 60 still '2'.
it('a score is good, fair or bad within the right limits', () => {
  expect([100, 80, 79, 60, 59, 0].map(levelOf)).toEqual(['1', '1', '2', '2', '3', '3'])
})

// A plan of 0 rooms gives 0 percent, not a division by zero. 12 of 10 rooms stays 12 but the
// percentage stops at 100, and a count of -1 becomes 0.
it.each([
  [{ totalCount: 0, completedCount: 3 }, { done: 3, all: 0, percent: 0 }],
  [{ totalRooms: 10, checkedRooms: 12 }, { done: 12, all: 10, percent: 100 }],
  [{ totalCount: 60, completedCount: -1 }, { done: 0, all: 60, percent: 0 }],
])('the progress of a plan is read from %o', (plan, progress) => expect(progressOf(readPlan(plan)!)).toEqual(progress))

// In the last case the fields with X hold only hours, so the day has to come from `planStartTime`.
it.each([
  { planStartTimeX: '2025-06-18 10:00:00', planEndTimeX: '2025-06-18 22:00:00' },
  { planStartTime: '2025-06-18 10:00:00', planEndTime: '2025-06-18 22:00:00' },
  { planStartTimeX: '10:00:00', planEndTimeX: '22:00', planStartTime: '2025-06-18' },
])('the day and the hours of a shift are read from %o', sent => {
  const shift = readResidentShift(sent)!
  expect([dayOf(shift), hoursOf(shift)]).toEqual(['2025-06-18', '10:00 - 22:00'])
})

it('the hours of a shift are unknown if the back end sent only its day', () => {
  expect(hoursOf(readResidentShift({ planStartTime: '2025-06-18', planEndTimeX: '2025-06-18 22:00:00' })!)).toBeUndefined()
})

// Either the room code matches, or the building and the room name do. The building matches by its
// id, or by its name together with its location: 1号楼 in 西区 is another building than 1号楼 in 东区.
it.each([
  [{ roomCode: 'A1-301' }, true],
  [{ roomCode: '7', buildingId: '11', roomName: '301' }, true],
  [{ roomCode: '7', buildingId: '5', buildingName: '1号楼', buildingLocationName: '东区', roomName: '301' }, true],
  [{ roomCode: '7', buildingId: '6', buildingName: '1号楼', buildingLocationName: '西区', roomName: '301' }, false],
  [{ roomCode: '7', buildingId: '11', roomName: '302' }, false],
])('a chosen room is found in a plan with the room %o: %s', (sent, isFound) => {
  const { detailList } = readPlan({ detailList: [{ id: '1', ...sent }] })!
  const chosen = { location: { value: 'E', label: '东区' }, building: { value: '11', label: '1号楼' }, room: { value: 'A1-301', label: '301' } }
  expect(!!findPlanned(detailList!, chosen)).toBe(isFound)
})

// The id may come as a number and under another name, and is read as the text '7'.
it.each([
  { id: '7', buildingName: '1号楼', roomName: '301' },
  { inspectPlanDetailId: 7, buildingNoName: '1号楼', roomCode: '301' },
])('a room of a plan keeps its id and its name if the back end sends %o', room => {
  const [read] = readPlan({ detailList: [room] })!.detailList!
  expect([read!.id, nameOf(read!)]).toEqual(['7', '1号楼301'])
})

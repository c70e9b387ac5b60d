/*
 * Compares the machine rows that operators read on their phones with totals that other roles read
 * from the same simulated mill. `tendedBy` fetches one person's rows for one shift, and
 * `tendedByAll` joins those of a whole group so that they can be added up. The grouped tests share
 * a world whose clock has moved 12 hours, to 02:20 of the next day, so the morning shift is over
 * and its sums are final. The other tests build their own worlds, as they start with the machines
 * still running.
 */
import { describe, expect, it } from 'vitest'
import { HOUR } from '../clock'
import { people } from '../world/people/people'
import { phoneOf } from '../phone'
import { createWorld, type World } from '../world'
import './stillClock'

interface Row {
  machineNum: string
  output: number
  outputRank: number
  breakCount: number
  breakCountRank: number
  nextChangeConeTime: number | null
}

const start = '2025-06-18 14:20:00'
const morning = '2025-06-18 10:00:00'

async function tendedBy(world: World, username: string, workStartTime: string) {
  const groups = await phoneOf(world, username).get<{ machineDetails: Row[] }[]>('mesmultidata/worktable/machines', { workStartTime })
  return groups.flatMap(({ machineDetails }) => machineDetails)
}

describe('the machines of all people who tend a process in a shift', () => {
  const world = createWorld({ start })
  world.clock.advance(12 * HOUR)

  // The given name only selects post, factory and group. Each mate's own list is then fetched,
  // since one person's rows cover just a part of the process.
  async function tendedByAll(username: string) {
    const { post, factory, group } = phoneOf(world, username).person
    const mates = people(world).filter(person => person.post === post && person.factory === factory && person.group === group)
    return (await Promise.all(mates.map(mate => tendedBy(world, mate.username, morning)))).flat()
  }

  it.each([
    ['xsdcg', 'WP_Spinning'],
    ['csdcg', 'WP_Roving'],
    ['jsdcg', 'WP_Combing'],
  ])('of %s have the same output as the mill counts', async (username, wpProcessName) => {
    const rows = await tendedByAll(username)
    const outputs = rows.map(({ output }) => output)
    const { details } = await phoneOf(world, 'yzbz').get('mesmultidata/output/YZBZ/month/get', { yearMonth: '2025-06', wpProcessName })
    const day = details.find(({ workDate }: { workDate: string }) => workDate === '2025-06-18')
    // `reduce` has no start value here, so an empty list throws instead of passing as a sum of
    // zero.
    expect(outputs.reduce((sum, output) => sum + output)).toBeCloseTo(day.whiteOutput, 1)
    expect(rows.find(({ outputRank }) => outputRank === 1)!.output).toBe(Math.max(...outputs))
  })

  it('have the same broken ends as the group leader sees', async () => {
    const rows = await tendedByAll('xsdcg')
    const breaks = rows.map(({ breakCount }) => breakCount)
    const { breakCount } = await phoneOf(world, 'xszz').get('mesmultidata/worktable/XSZZ/break/stat', { workStartTime: morning })
    expect(breaks.reduce((sum, count) => sum + count)).toBe(breakCount)
    // For broken ends rank 1 goes to the fewest, while for output it goes to the largest.
    expect(rows.find(({ breakCountRank }) => breakCountRank === 1)!.breakCount).toBe(Math.min(...breaks))
  })
})

it('the next full can is predicted while the machines run', async () => {
  const world = createWorld({ start })
  const minutes = async () => (await tendedBy(world, 'jsdcg', morning)).map(({ nextChangeConeTime }) => nextChangeConeTime)
  // `filter(Number)` drops null and zero, so at least one machine must have a time here, and none
  // may have one after the shift.
  expect((await minutes()).filter(Number)).not.toEqual([])
  world.clock.advance(12 * HOUR)
  expect((await minutes()).filter(Number)).toEqual([])
})

it('an operator\'s machines are known before a shift, but not their figures', async () => {
  const world = createWorld({ start })
  const [running, ofOthers, planned] = await Promise.all(
    [morning, '2025-06-18 22:00:00', '2025-06-19 22:00:00'].map(shift => tendedBy(world, 'xsdcg', shift)),
  )
  expect(ofOthers).toEqual([])
  expect(planned!.map(({ machineNum }) => machineNum)).toEqual(running!.map(({ machineNum }) => machineNum))
  expect(planned!.filter(({ output }) => output !== undefined)).toEqual([])
})

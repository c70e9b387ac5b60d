/*
 * Lists what the roller shop has found wrong with rollers and takes in new findings. Findings
 * saved by users are stored, while those from before the world began are worked out again for each
 * list and then merged with the stored ones. Both pass the same filters for mill, reader and time.
 */
import { HOUR, readTime, writeTime } from '../clock'
import { rollerFaults } from '../data/rollers'
import { endpoints, refuse } from '../endpoints'
import { defineEntity, type World } from '../world'
import { people, type Person } from './people'
import { factoriesOf } from './places'
import { labelIn, machineSent, millsAsked, shop } from './rollers/records'
import { worksIn } from './roster'
import { shiftAt, shiftOf, type Shift } from './shifts'
import { workingMachines } from './work'
import type { Machine } from './machines'

/** What somebody of the roller shop has found at the rollers of a machine. */
interface Anomaly { id: string, machine: Machine, text: string, recorder: Person, found: Date }

const recorded = defineEntity('roller anomalies', (): Anomaly[] => [])

/**
 * Decides who may save a finding, and also for whom earlier ones are made up.
 */
const writes = ({ post }: Person) => [shop.repairer, shop.maker].includes(post.roleCode)

/** What was found before the world began. */
function madeUp(world: World, recorder: Person, shift: Shift): Anomaly[] {
  if (!worksIn(world, recorder, shift)) return []
  // The name ties the draws to one person and one shift. The result is not kept, so lists agree
  // with each other only if the same name brings the same draws, and a draw added in between
  // changes all that follow.
  const chance = world.random(`roller anomalies ${recorder.workCode} ${shift.number}`)
  const mills = factoriesOf(recorder.factory.parkCode)
  return Array.from({ length: chance.whole(5, 9) }, (_, place) => {
    // A draw of 0.25 puts the finding three hours after the start of the shift.
    const found = new Date(shift.start.getTime() + Math.floor(12 * HOUR * chance.next()))
    const code = chance.chance(0.6) ? 'WP_Spinning' : chance.pick(Object.keys(rollerFaults))
    const machines = workingMachines(world, chance.pick(mills), code)
    const text = chance.pick(rollerFaults[code]!)
    // Without a working machine the place stays empty, though its number is used up, so ids can
    // have gaps. What would fall after the world began is dropped below.
    return machines.length
      ? [{ id: `${recorder.workCode}-${shift.number}-${place}`, machine: chance.pick(machines), text, recorder, found }]
      : []
  })
    .flat()
    .filter(({ found }) => found <= world.began)
}

export default endpoints({
  'GET mesmultidata/rollerLog/list': call => {
    const { world, user, query } = call
    const mills = millsAsked(call)
    const [from, to] = [readTime(query.startTime), readTime(query.endTime)]
    // Earlier findings are made up for every writer and every shift in the range, so its length
    // bounds the work.
    if (to.getTime() - from.getTime() > 48 * HOUR) refuse('时间范围过长')
    const [first, last] = [shiftAt(world, from).number, shiftAt(world, to).number]
    // Shift numbers run on without gaps: from 10 to 13 there are 4 shifts, 10, 11, 12 and 13. A
    // range that ends in an earlier shift than it starts in gives none.
    const shifts = Array.from({ length: last - first + 1 }, (_, later) => shiftOf(world, first + later))
    const before = people(world).filter(writes).flatMap(person => shifts.flatMap(shift => madeUp(world, person, shift)))
    // Whole shifts were made up, so the exact times still have to be applied. The foreman sees
    // everybody's findings, others only their own.
    const found = [...recorded(world), ...before].filter(({ machine, recorder, found }) => mills.includes(machine.factory)
      && (user.post.roleCode === shop.foreman || recorder === user) && found >= from && found <= to)
    // The filter made a new array, so sorting leaves the store alone. A limit that is missing or 0
    // cuts nothing off.
    return found.sort((one, other) => other.found.getTime() - one.found.getTime()).slice(0, Number(query.limit) || undefined)
      .map(({ id, machine, text, recorder, found }) => ({
        id,
        machineNo: labelIn(mills, machine),
        workProcedure: machine.process.name,
        errorText: text,
        recordUserName: recorder.name,
        createTime: writeTime(found),
      }))
  },

  /** { factoryCode, machineId, errorText } */
  'POST mesmultidata/rollerLog/save': ({ world, user, body }) => {
    if (!writes(user)) refuse('您不能记录皮辊异常')
    const machine = machineSent(world, user, body, Object.keys(rollerFaults))
    // Text of blanks alone is refused; other text is stored as it was sent, outer blanks included.
    const text = typeof body.errorText === 'string' && body.errorText.trim() ? body.errorText : refuse('请填写异常情况')
    const found = world.now()
    recorded(world).push({ id: `${user.workCode}-${found.getTime()}`, machine, text, recorder: user, found })
  },
})

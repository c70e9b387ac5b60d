/*
 * Makes up the warnings of a factory's shift and shows those whose time has come. Nothing is
 * stored: each call draws the list for the whole shift from a source named by factory and shift,
 * then leaves out what is still ahead.
 */
import { MINUTE, readTime, writeTime } from '../clock'
import { pushes } from '../data/quality'
import { endpoints } from '../endpoints'
import { factoryAsked } from './people'
import { shiftAt } from './shifts'
import { workingMachines } from './work'

export default endpoints({
  /** Machines that stop soon unless somebody pushes yarn away from them, or tubes to them. */
  'GET mesmultidata/worktable/{jobType}/yarnPushWarningList': call => {
    const { world, query } = call
    const factory = factoryAsked(call)
    const shift = shiftAt(world, readTime(query.workStartTime))
    const chance = world.random(`pushes ${factory.factoryCode} ${shift.number}`)
    return Array.from({ length: chance.whole(30, 60) }, () => {
      // Picking the process from the keys of `pushes` ensures that there are contents to pick for
      // the machine.
      const machine = chance.pick(workingMachines(world, factory, chance.pick(Object.keys(pushes))))
      // Times fall from the start of the shift to 11 hours and 59 minutes after it.
      return {
        machine,
        content: chance.pick(pushes[machine.process.code]!),
        at: new Date(shift.start.getTime() + chance.whole(0, 719) * MINUTE),
      }
    })
      .filter(({ at }) => at <= world.now())
      .map(({ machine, content, at }) => ({
        warnMachineNo: machine.machineNo,
        workProcedureName: machine.process.name,
        content,
        warnTime: writeTime(at),
      }))
  },
})

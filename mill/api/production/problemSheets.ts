import { pieces, rates } from '../../data/rates'
import { endpoints, refuse, type SignedInCall } from '../../endpoints'
import { pageOf } from '../../lists'
import { defineEntity, type World } from '../../world'
import { type Machine, machinesIn, plateOf } from '../../world/machines/machines'
import { processes } from '../../world/machines/processes'
import { speedOf } from '../../world/output/machineShifts'
import { correctWork, fullKgOf, isWorking, workOf } from '../../world/output/work'
import { yarnAt, yarnsOf } from '../../world/output/yarns'
import type { Factory } from '../../world/people/factories'
import { recentShifts, type Shift } from '../../world/shifts/shifts'

/**
 * Lowest efficiency in percent that needs no check. A machine below it stood still for hours or failed to count, so a
 * clerk has to look at its output.
 */
const suspiciousEfficiency = 75

const issues = ['计数中断', '长时间停台', '通讯异常']

/**
 * Processes whose machines count their output. Packs of yarn and bags of dust are weighed, so their figures need no
 * correction.
 */
const countedProcesses = processes.filter(({ code }) => rates[code]!.kg > 0 && !(code in pieces))

/** A clerk's decision on a machine whose output looked wrong. `skipReentry` is 1 if the output stays as it was counted. */
interface Outcome { outputAdjust?: number, productAdjust?: string, skipReentry: 0 | 1, issueRemark: string }

/** The clerks' decisions, keyed by the id of the problem sheet. */
const outcomes = defineEntity(() => new Map<string, Outcome>())

interface Sheet { id: string, machine: Machine, shift: Shift }

/**
 * The problem sheets of a mill from the last seven days, newest shift first. There is one for each machine with a
 * suspicious efficiency in a shift.
 */
const sheetsOf = (world: World, factory: Factory): Sheet[] =>
  recentShifts(world, 7).filter(({ end }) => end <= world.now()).flatMap(shift => countedProcesses.flatMap(({ code }) =>
    machinesIn(world, factory, code)
      .filter(machine => isWorking(machine) && workOf(world, machine, shift).efficiency < suspiciousEfficiency)
      .map(machine => ({ id: `${machine.machineId}-${shift.number}`, machine, shift }))))

function sheetRow(world: World, { id, machine, shift }: Sheet) {
  const { kg, efficiency } = workOf(world, machine, shift)
  const outcome = outcomes(world).get(id)
  return {
    id,
    factoryName: machine.factory.factoryName,
    workDate: shift.day,
    shiftName: shift.name,
    processName: machine.process.code,
    machineNo: plateOf(machine),
    machineCode: machine.machineCode,
    output: kg,
    productName: yarnAt(world, machine, shift).name,
    productNames: yarnsOf(machine.factory).map(({ name }) => name),
    runEfficiency: efficiency,
    averageSpindleSpeed: speedOf(world, machine, shift),
    issueType: world.random(`issue ${id}`).pick(issues),
    isDone: outcome ? 1 : 0,
    ...outcome,
  }
}

/** The mill whose output the user can correct. Refuses everybody but statistics clerks. */
const clerksMill = ({ user }: SignedInCall) => user.post.roleCode === 'TJWY_USER' ? user.factory : refuse('只有统计文员可以修正产量')

export default endpoints({
  'GET mesmultidata/productionIssue/page': call => {
    const { world, query } = call
    const sheets = sheetsOf(world, clerksMill(call)).filter(({ id }) => !query.id || id === query.id)
    return pageOf(sheets, query, sheet => sheetRow(world, sheet))
  },

  'POST mesmultidata/productionIssue/{id}': call => {
    const { world, params, body } = call
    const { id, machine, shift } = sheetsOf(world, clerksMill(call)).find(({ id }) => id === params.id) ?? refuse('问题单不存在')
    if (outcomes(world).has(id)) refuse('该问题单已处理')
    const issueRemark = String(body.issueRemark ?? '').trim()
    if (body.skipReentry === 1) return void outcomes(world).set(id, { skipReentry: 1, issueRemark })

    const kg = body.outputAdjust === undefined ? undefined : Number(body.outputAdjust)
    const yarn =
      body.productAdjust === undefined
        ? undefined
        : (yarnsOf(machine.factory).find(({ name }) => name === body.productAdjust)?.name ?? refuse('品种无效'))
    if (kg === undefined && !yarn) refuse('请填写产量修正值或品种修正值')
    if (kg !== undefined && !(kg >= 0 && kg <= fullKgOf(machine) * 1.5)) refuse('产量修正值超出该机台的能力')
    outcomes(world).set(id, { outputAdjust: kg, productAdjust: yarn, skipReentry: 0, issueRemark })
    correctWork(world, machine, shift, { kg, yarn })
  },
})

import { latestFirst, writeTime } from '../../clock'
import { checkItemsOf } from '../../data/wipings'
import { endpoints, refuse, type SignedInCall } from '../../endpoints'
import { measuresOf, standards } from '../../world/wipings/measures'
import { groupMachineList, machineRow } from '../../world/wipings/rows'
import { isPassed, keepScores, pointsOf, scoresOf, type Sheet, type Side, type Verdict } from '../../world/wipings/scores'
import { canLead, isDone, type Wiping } from '../../world/wipings/wiping'
import { startedWipingsFor, wipingFor } from './wipings'

const sideOf = { 0: 'self', 1: 'handover' } as const

/** The finished wipings, latest first. Wiping leaders and coaches score them. */
const handOvers = (call: SignedInCall): Wiping[] => startedWipingsFor(call).filter(wiping => isDone(wiping, call.world.now()))
  .filter(wiping => !call.query.workProcedureId || machineRow(wiping).workProcedureId === call.query.workProcedureId)
  .sort(latestFirst(({ started }) => started!))

const isHandedOver = ({ world }: SignedInCall, wiping: Wiping) => scoresOf(world, wiping, 'handover').verdict !== undefined

/** The results of a wiping: the score that its leader gave (`self`), and the one given at the hand-over. */
function verdictsOf({ world }: SignedInCall, wiping: Wiping) {
  const [self, handover] = [scoresOf(world, wiping, 'self'), scoresOf(world, wiping, 'handover')]
  const result = ({ verdict }: typeof self) => verdict && (isPassed(verdict) ? '合格' : '不合格')
  return {
    selfWorkName: (self.verdict?.by ?? wiping.leader!).name,
    selfResult: result(self),
    selfCount: self.count,
    handoverWorkName: handover.verdict?.by.name,
    handoverResult: result(handover),
    handoverCount: handover.count,
    handoverTime: handover.verdict && writeTime(handover.verdict.at),
  }
}

function handOverRow(call: SignedInCall, wiping: Wiping) {
  const { machineNo, workProcedureId, workProcedureName } = machineRow(wiping)
  return {
    machineNo,
    processName: wiping.machines[0].process.code,
    process: workProcedureName,
    workProcedureId,
    wipingTaskId: wiping.id,
    ...verdictsOf(call, wiping),
  }
}

const detailRow = (call: SignedInCall, wiping: Wiping) =>
  ({ ...handOverRow(call, wiping), teamLeaderStartTime: writeTime(wiping.started!) })

/** Returns the reason why the user can't score a wiping, or undefined if the user can. */
function reasonAgainstScore({ world, user }: SignedInCall, wiping: Wiping, side: Side): string | undefined {
  const may = side === 'self' ? canLead(wiping, user) : wiping.workshop.crew.checkers.includes(user.post.roleCode)
  if (!may) return '您没有评分权限'
  if (!isDone(wiping, world.now())) return '揩车尚未完成，不能评分'
  if (side === 'handover' && !scoresOf(world, wiping, 'self').verdict) return '揩车组长还未评分'
  const { verdict } = scoresOf(world, wiping, side)
  return verdict && isPassed(verdict) ? `已由${verdict.by.name}评分` : undefined
}

/**
 * The score that the user gives to a wiping. People who can lead wipings give the first one (`self`), coaches the one
 * at the hand-over.
 */
const ownSide = ({ user }: SignedInCall, wiping: Wiping): Side => canLead(wiping, user) ? 'self' : 'handover'

const itemsOf = (wiping: Wiping, sheet?: Sheet) =>
  checkItemsOf(wiping.machines[0].process.code).map(([checkItem, unit, standardScore], place) => ({
    index: place,
    checkItem,
    unit,
    standardScore,
    pointsDeducted: sheet?.deductions[place] ?? null,
  }))

/** Reads the points that the user deducted for each checked item. Null for items without an entry. */
function readDeductions(wiping: Wiping, sent: unknown): Sheet['deductions'] {
  const items = Array.isArray(sent) ? sent as { index?: unknown, pointsDeducted?: unknown }[] : []
  return itemsOf(wiping).map(({ index, checkItem, standardScore }) => {
    const points = items.find(item => String(item.index) === String(index))?.pointsDeducted ?? ''
    if (points === '') return null
    return Number(points) >= 0 && Number(points) <= standardScore ? Number(points) : refuse(`“${checkItem}”的扣分无效`)
  })
}

/** The texts that several people wrote about a wiping. The names are added if several people scored it. */
function textsOf(verdicts: readonly Verdict[], field: 'timeoutReason' | 'remark') {
  const written = verdicts.filter(verdict => verdict[field])
  return verdicts.length > 1 ? written.map(verdict => `${verdict.by.name}：${verdict[field]}`).join('\n') : written[0]?.[field] ?? ''
}

const text = (sent: unknown) => typeof sent === 'string' ? sent : ''

function counts(call: SignedInCall) {
  const all = handOvers(call).map(wiping => verdictsOf(call, wiping))
  const failed = (field: 'selfResult' | 'handoverResult') => all.filter(row => row[field] === '不合格').length
  return {
    wipingCompleteNum: all.length,
    allWipingNum: all.length,
    selfUnqualifiedNum: failed('selfResult'),
    handoverUnqualifiedNum: failed('handoverResult'),
  }
}

export default endpoints({
  'GET mesmultidata/wipingHandOver/{jobType}/wipingHandoverStatics': call => {
    const all = handOvers(call)
    const handOverCount = all.filter(wiping => isHandedOver(call, wiping)).length
    return { allWipeCarCount: all.length, handOverCount, unHandOverCount: all.length - handOverCount }
  },

  'GET mesmultidata/wipingHandOver/{jobType}/wipingHandoverList': call => handOvers(call).map(wiping => handOverRow(call, wiping)),

  'GET mesmultidata/wipingHandOver/{jobType}/wipingHandoverDetail': call =>
    ({ ...counts(call), detailList: handOvers(call).map(wiping => detailRow(call, wiping)) }),

  /** The finished wipings. With `status` 1 only those whose machine was handed over, with 0 only the others. */
  'GET mesmultidata/wipingHandOver/{jobType}/wipingHandoverDetailByDate': call => {
    const { status } = call.query
    const found = handOvers(call).filter(wiping => !status || isHandedOver(call, wiping) === (status === '1'))
    return { ...counts(call), detailList: found.map(wiping => detailRow(call, wiping)) }
  },

  /** The machines that the user can still score (`status` 0), or those that were already scored. */
  'GET mesmultidata/wipingHandOver/{jobType}/wipingEvaluationMachineNum': call => handOvers(call)
    .filter(wiping => call.query.status === '0'
      ? !reasonAgainstScore(call, wiping, ownSide(call, wiping))
      : scoresOf(call.world, wiping, 'self').verdict)
    .map(wiping => {
      const { machineNo, machineName } = machineRow(wiping)
      return { taskId: wiping.id, machineNo, machineName }
    }),

  'GET mesmultidata/wipingHandOver/{jobType}/wipingEvaluationForm': call => {
    const { world, query } = call
    const wiping = wipingFor(call, query.taskId)
    const side = ownSide(call, wiping)
    const reason = reasonAgainstScore(call, wiping, side)
    if (reason) refuse(reason)
    const { draft } = scoresOf(world, wiping, side)
    const tookLong = (measuresOf(world, wiping)?.total ?? 0) > standards.total
    return {
      groupMachineList: groupMachineList(wiping),
      workName: wiping.leader!.name,
      evaluationContent: itemsOf(wiping, draft),
      timeoutReason: tookLong ? draft?.timeoutReason ?? '' : undefined,
      remark: draft?.remark ?? '',
      files: draft?.files ?? '',
    }
  },

  /**
   * The score of the wiping leader and the one given at the hand-over. `evaluationContent` holds the items of the
   * later score. The texts and photos are those of both.
   */
  'GET mesmultidata/wipingHandOver/{jobType}/wipingEvaluationResult': call => {
    const wiping = wipingFor(call, call.query.taskId)
    const own = scoresOf(call.world, wiping, 'self').verdict
    const last = scoresOf(call.world, wiping, 'handover').verdict ?? own
    if (!last) return refuse('该机台还未评分')
    const all = [...new Set([own ?? last, last])]
    return {
      groupMachineList: groupMachineList(wiping),
      ...verdictsOf(call, wiping),
      selfTime: own && writeTime(own.at),
      evaluationContent: itemsOf(wiping, last),
      pointsDeducted: pointsOf(last),
      timeoutReason: textsOf(all, 'timeoutReason'),
      remark: textsOf(all, 'remark'),
      files: all.map(({ files }) => files).filter(Boolean).join(),
    }
  },

  /**
   * Saves the score of a wiping. `type` 0 is the wiping leader's own score, 1 the one given at the hand-over.
   * `status` 0 saves a draft.
   */
  'POST mesmultidata/wipingHandOver/{jobType}/saveSubmitWipingEvaluation': call => {
    const { world, user, body } = call
    const wiping = wipingFor(call, body.taskId)
    const side = sideOf[Number(body.type) as 0 | 1] ?? refuse('请求参数无效')
    const reason = reasonAgainstScore(call, wiping, side)
    if (reason) refuse(reason)
    const sheet = {
      deductions: readDeductions(wiping, body.evaluationContent),
      timeoutReason: text(body.timeoutReason),
      remark: text(body.remark),
      files: text(body.files),
    }
    const before = scoresOf(world, wiping, side)
    if (Number(body.status) === 0) return keepScores(world, wiping, side, { ...before, draft: sheet })
    if (sheet.deductions.includes(null)) refuse('存在项目未打分')
    keepScores(world, wiping, side, { verdict: { ...sheet, by: user, at: world.now() }, count: before.count + 1 })
  },
})

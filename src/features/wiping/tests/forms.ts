/*
 * Describes how a user carries out each action on a wiping, and which number in the back end's
 * data shows its effect. An entry opens its page as the given user, enters values in `fill` if the
 * form needs any, and submits in `send`. Pages and counts are looked up in the world that is
 * passed in, so ids aren't fixed here.
 */
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { addPhoto, answer, onTop, tap } from '../../../../tests/touch'
import { confirm, scoreAll, submit, wipingOf, wipings, type Row } from './wipings'

/**
 * Counts only the rows in this user's own list, so the same wiping may count differently for
 * another user.
 */
const count = (username: string, test: (row: Row) => boolean) => async (world: World) =>
  (await wipings(world, username)).filter(test).length
/**
 * Completing and cancelling both need a running wiping that this user leads, so the page is found
 * by these two conditions.
 */
const own = async (world: World) =>
  `mod/KCG/wipingOrder/wipingOrderDetail?taskId=${(await wipingOf(world, 'xskczz', row => row.status === 1 && row.isTeamLeader)).id}`

const plan = (world: World) =>
  phoneOf(world, 'xsgdz').get<{ date: string, machines: unknown[] }[]>('mesmultidata/worktable/X/wiping/plan', { yearMonth: '2025-06' })
const evaluation = 'mesmultidata/wipingHandOver/X/'
const handOvers = (world: World) =>
  phoneOf(world, 'xscoach').get<{ wipingTaskId: string, selfResult?: string, handoverResult?: string, handoverCount: number }[]>(
    `${evaluation}wipingHandoverList`,
    { workDate: '2025-06-17' },
  )

export default {
  start: {
    user: 'xsgdz',
    at: 'mod/WXGDZ/wiping/wipingOrderList',
    async send(phone) {
      // Without `exact`, longer texts that contain the word would match too.
      await onTop(phone).getByText('开始', { exact: true }).first().tap()
      await confirm(phone)
    },
    path: '/start/',
    held: count('xsgdz', ({ status }) => status === 1),
  },
  join: {
    user: 'dqwxg',
    at: 'mod/wiping/wipingOrderList',
    async send(phone) {
      await onTop(phone).getByText('加入', { exact: true }).first().tap()
      await confirm(phone)
    },
    path: '/join/',
    held: count('dqwxg', ({ isJoined }) => isJoined),
  },
  cancel: {
    user: 'xskczz',
    at: own,
    async send(phone) {
      await tap(phone, '取消')
      await confirm(phone)
    },
    path: '/cancel/',
    held: count('xskczz', ({ status }) => status === 0),
  },
  completion: {
    user: 'xskczz',
    at: own,
    async send(phone) {
      await tap(phone, '完成揩车')
      await confirm(phone)
    },
    path: '/complete/',
    held: count('xskczz', ({ status }) => status === 2),
  },
  'moved day': {
    user: 'xsgdz',
    at: 'mod/wiping/wipingPlan',
    async fill(phone) {
      await tap(phone, '搜索')
      await phone.getByPlaceholder('搜索机台号').fill('20')
      await onTop(phone).locator('.day').getByRole('button', { name: '20', exact: true }).tap()
      await phone.getByText('请选择', { exact: true }).tap()
      await answer(phone, '25')
      // `nth` counts from zero, so this is the second dialog. It has to be gone before `send`
      // answers the remaining one.
      await phone.getByRole('dialog').nth(1).waitFor({ state: 'detached' })
    },
    send: phone => answer(phone, '确定'),
    path: '/change/',
    // The target day must already be in the plan, otherwise `find` returns undefined and this
    // throws.
    held: async world => (await plan(world)).find(({ date }) => date === '2025-06-25')!.machines.length,
  },
  'score after a failed one': {
    user: 'xscoach',
    at: async world => {
      // The coach scores after the leader, so the row needs a leader's result but none from a
      // coach yet.
      const { wipingTaskId } = (await handOvers(world)).find(row => row.selfResult && !row.handoverResult)!
      const coach = phoneOf(world, 'xscoach')
      const { evaluationContent } = await coach.get<{ evaluationContent: object[] }>(`${evaluation}wipingEvaluationForm`, { taskId: wipingTaskId })
      // Submits a first final score directly, with 5 points off for each item, so that the form
      // opens on a machine that already has one.
      await coach.post(`${evaluation}saveSubmitWipingEvaluation`, {
        taskId: wipingTaskId, type: 1, status: 1, evaluationContent: evaluationContent.map(item => ({ ...item, pointsDeducted: 5 })),
      })
      // `yearMonth` carries a full day here, the same one that `handOvers` reads.
      return `mod/YZBZ/wiping/wipingCheckEvaluation?yearMonth=2025-06-17&taskId=${wipingTaskId}`
    },
    async fill(phone) {
      await scoreAll(phone, '2.5')
      await onTop(phone).locator('textarea').fill('车尾再清洁')
      await addPhoto(phone)
    },
    send: submit,
    path: 'saveSubmitWipingEvaluation',
    // Sums the scores instead of counting rows with a result, since a second score for the same
    // machine adds no such row.
    held: async world => (await handOvers(world)).reduce((sum, { handoverCount }) => sum + handoverCount, 0),
  },
} satisfies FormSamples

/*
 * Supplies samples of the shift management forms, each with a user, a page, the taps that send the
 * form and the request that they cause. `held` asks the simulated back end for a number that grows
 * when the change has been made. Several `send` functions first look for an open dialog, so they
 * can be called again after a failed request and then only confirm.
 */
import type { Page } from '@playwright/test'
import { colleaguesOf, personBy, type Person } from '@mill/world/people/people'
import { phoneOf } from '@mill/phone'
import { createWorld, type World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { onTop, tap } from '../../../../tests/touch'
import { choosePeople, confirm, dayOn, fillReplacement } from './staffing'

const managementUrl = (name: string) => `mesmultidata/shiftManagement/${name}`
/**
 * This shift selects the rows that the samples for machines read, so it must be the one that the
 * page of `zlzz` offers at the start.
 */
const shift = { planTime: '2025-06-18', shiftGroupName: '甲', workProcedures: '络筒工序', jobCatelog: 'Operate' }

const monthOf = (world: World, username: string) =>
  `mod/WXGDZ/shiftManagement/shiftManagement?singlePersonnel=1&workCode=${personBy(world, 'username', username)!.workCode}`
/**
 * Counts the days of June on which the worker `dqwxg` has the wanted flag. The foreman's phone
 * asks for them, because he is also the one who changes them.
 */
const days = async (world: World, isMeant: (day: { operationFlag: number }) => boolean) =>
  (
    await phoneOf(world, 'eleforeman').get<{ operationFlag: number }[]>(managementUrl('getEmployeeShiftSchedulingData'), {
      planDateByMonth: '2025-06',
      jobNumber: personBy(world, 'username', 'dqwxg')!.workCode,
    })
  ).filter(isMeant).length

/**
 * This world only serves to find two colleagues while the module loads. The samples look for them
 * in the world that they are given, so both worlds must contain the same people.
 */
const winders = createWorld()
const [leaver, successor] = colleaguesOf(winders, personBy(winders, 'username', 'zldcg')!) as [Person, Person]

/**
 * Tapping the day again would hit the open sheet, so a repeated call goes straight to the
 * confirmation.
 */
const changeDay = (day: string) => async (phone: Page) => {
  if (!await phone.getByRole('dialog').count()) await dayOn(phone, day).tap()
  await confirm(phone)
}

interface Team { shiftTeamId: string, shiftSubTeamName: string, shiftCodeName: string }

async function findWipingTeam(world: World) {
  const teams: Team[] = await phoneOf(world, 'xsgdz').get('mesmultidata/teamleader/queryData')
  return teams.find(({ shiftSubTeamName }) => shiftSubTeamName.includes('揩车'))!
}

/** The number of days in June on which the wiping team works. */
async function countTeamDays(world: World) {
  const team = await findWipingTeam(world)
  const days: { operationFlag: number }[] = await phoneOf(world, 'xsgdz').get(managementUrl('getShiftTeamSchedulingData'), {
    planDateByMonth: '2025-06', shiftTeamId: team.shiftTeamId, shiftGroupCode: team.shiftCodeName,
  })
  // Flag 2 marks a day without work, as in the sample "a shift taken", so the other days count as
  // worked.
  return days.filter(({ operationFlag }) => operationFlag !== 2).length
}

const teamMonth = 'mod/WXGDZ/shiftManagement/shiftManagement?mode=cb&workCode=0'

/** Changes a day of the wiping team. The sheet of the day is already open if the request before has failed. */
async function changeTeamDay(phone: Page) {
  if (!await phone.getByRole('dialog').count()) {
    await onTop(phone).locator('.row').filter({ hasText: '选择组' }).tap()
    await phone.getByRole('dialog').getByRole('button').filter({ hasText: '揩车' }).first().tap()
    await confirm(phone)
    // The sheet for choosing the team must be gone first. Otherwise the tap on the day could land
    // on it, and the last `confirm` could find the wrong dialog.
    await phone.getByRole('dialog').waitFor({ state: 'detached' })
    await dayOn(phone, '23').tap()
  }
  await confirm(phone)
}

const management = 'mod/YZBZ/shiftManagement/shiftManagement'
const machines = (world: World) => phoneOf(world, 'zlzz').get<{ jobNumber?: string, itemId: string }[]>(managementUrl('queryMachineAllocation'), shift)

async function tickFirst(phone: Page) {
  const first = onTop(phone).locator('.machine').first()
  // A tap toggles the machine, so one that is already ticked is left alone.
  if (await first.getAttribute('aria-pressed') === 'false') await first.tap()
}

export default {
  'a shift given': {
    user: 'eleforeman',
    at: world => monthOf(world, 'dqwxg'),
    send: changeDay('23'),
    path: 'addEmployeeShiftSchedulingData',
    // The same taps give or take a shift, depending on the day: the 23rd must be free at the start
    // and the 22nd must have a shift.
    held: world => days(world, ({ operationFlag }) => operationFlag === 1),
  },
  'a shift taken': {
    user: 'eleforeman',
    at: world => monthOf(world, 'dqwxg'),
    send: changeDay('22'),
    path: 'deleteEmployeeShiftSchedulingData',
    held: world => days(world, ({ operationFlag }) => operationFlag === 2),
  },
  "a team's shift taken": {
    user: 'xsgdz',
    at: teamMonth,
    send: changeTeamDay,
    path: 'deleteShiftSchedulingData',
    // Taking a day lowers the count, so the sign is turned to make the number grow: from -20 to
    // -19, for example.
    held: async world => -await countTeamDays(world),
  },
  "a team's shift given": {
    user: 'xsgdz',
    async at(world) {
      const { shiftTeamId } = await findWipingTeam(world)
      // The team works on the 23rd at the start, so that day is first removed. The same taps as in
      // the sample above then add it instead of deleting it.
      await phoneOf(world, 'xsgdz').put(managementUrl('deleteShiftSchedulingData'), {}, { planTime: '2025-06-23', shiftTeamId })
      return teamMonth
    },
    send: changeTeamDay,
    path: 'addShiftSchedulingData',
    held: countTeamDays,
  },
  'people put at a machine': {
    user: 'zlzz',
    at: management,
    async send(phone) {
      if (await phone.getByRole('dialog').count()) return confirm(phone)
      await tickFirst(phone)
      await onTop(phone).getByRole('button', { name: '开始分配人员' }).tap()
      await choosePeople(phone, successor.workCode)
    },
    path: 'addMachineAllocation',
    held: async world => (await machines(world)).filter(({ jobNumber }) => jobNumber === successor.workCode).length,
  },
  'people taken from a machine': {
    user: 'zlzz',
    at: management,
    async send(phone) {
      await tickFirst(phone)
      await tap(phone, '重置人员')
      await confirm(phone)
    },
    path: 'deleteMachineAllocationPerson',
    held: async world => (await machines(world)).filter(({ jobNumber }) => !jobNumber).length,
  },
  'people of the last shift': {
    user: 'zlzz',
    async at(world) {
      const [first] = await machines(world)
      // Empties the first row of the shift, so that copying has somebody to put back and the
      // number of occupied rows can grow.
      await phoneOf(world, 'zlzz').post(managementUrl('deleteMachineAllocationPerson'), [first!.itemId])
      return management
    },
    async send(phone) {
      await tap(phone, '复用上一个班')
      await confirm(phone)
    },
    path: 'queryCopyLastShift',
    held: async world => (await machines(world)).filter(({ jobNumber }) => jobNumber).length,
  },
  'somebody taken from all machines': {
    user: 'zlzz',
    at: management,
    async send(phone) {
      await onTop(phone).getByRole('button', { name: '人员替换' }).tap()
      await onTop(phone).locator('.person').filter({ hasText: leaver.name }).getByRole('button', { name: '删除' }).tap()
      await confirm(phone)
    },
    path: 'deleteMachineAllocationPerson',
    // One remaining row of this person keeps the number at 0. It becomes 1 only when no machine of
    // the shift has them.
    held: async world => (await machines(world)).some(({ jobNumber }) => jobNumber === leaver.workCode) ? 0 : 1,
  },
  replacement: {
    user: 'zlzz',
    at: management,
    async fill(phone) {
      await onTop(phone).getByRole('button', { name: '人员替换' }).tap()
      await fillReplacement(phone, leaver.name, successor.workCode, '15')
    },
    send: confirm,
    path: 'addMachineAllocationSwap',
    listed: { in: 'queryTemporaryReplacementRecord', fields: ['createTime'] },
    // Two rows with `hasSwap` count as one replacement, so the first replacement raises the number
    // from 0 to 1.
    held: async world =>
      (await phoneOf(world, 'zlzz').get<{ hasSwap: boolean }[]>(managementUrl('queryMachineAllocationSwapResult'), shift)).filter(
        ({ hasSwap }) => hasSwap,
      ).length / 2,
  },
} satisfies FormSamples

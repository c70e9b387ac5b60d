/*
 * Provides two samples that change the same sub-team, one adding a member and one saving a leader.
 * Both send through `pickOne` and differ in the button and the way to confirm. Their `held` asks
 * the mill for the sub-team again, so it reflects what was stored, not what the page shows.
 */
import type { Page } from '@playwright/test'
import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'
import type { FormSamples } from '../../../../tests/forms'
import { answer } from '../../../../tests/touch'
import type { SubTeam } from '../subTeams'
import { addTicked, candidates, openSubTeam } from './subTeam'

const team = async (world: World) =>
  (await phoneOf(world, 'yzbz').get<SubTeam[]>('mesmultidata/teamleader/queryData')).find(
    ({ shiftSubTeamName }) => shiftSubTeamName === '细纱挡车工一组',
  )!

/** Opens the sheet of a sub-team and selects a person. The sheet is already open if an earlier request has failed. */
const pickOne = (button: string, confirm: (phone: Page) => Promise<void>) => async (phone: Page) => {
  // On a repeated attempt the person is still selected, so only the confirmation runs again.
  if (!await phone.getByRole('dialog').isVisible()) {
    await (await openSubTeam(phone, '细纱挡车工一组')).getByRole('button', { name: button }).tap()
    await candidates(phone).first().tap()
  }
  await confirm(phone)
}

const at = 'mod/checkin/clockIn?adjustment=true'

export default {
  'member of a sub-team': {
    user: 'yzbz',
    at,
    send: pickOne('添加人员', addTicked),
    path: 'changeAppShiftSubTeamEmployees',
    held: async world => (await team(world)).teamNumber!,
  },
  'leader of a sub-team': {
    user: 'yzbz',
    at,
    send: pickOne('编辑', phone => answer(phone, '确定')),
    path: 'changeAppShiftSubTeam',
    held: async world => {
      const { subTeamLeader, personInfos } = await team(world)
      // Turns the leader into a number that can be compared: 0 while the list of members begins
      // with the leader's name, and 1 once it begins with someone else's.
      return personInfos!.startsWith(subTeamLeader!) ? 0 : 1
    },
  },
} satisfies FormSamples

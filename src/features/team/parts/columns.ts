/*
 * Builds the table columns for lists of a leader's people. `staffColumns` reads the role of the
 * signed-in user, prepares a column for every key that a list can ask for and returns the ones in
 * `shows`, in that order. The role doesn't remove a column from the result but sets its `show`
 * flag.
 */
import { formatTendedMachines, useSystemStore, type RoleCode } from '@/core'
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { StaffMember } from '../api'
import type { StaffList } from '../routes'

/** The leaders whose people work without machines. All but the first one lead people in several mills. */
const withoutMachines: readonly (RoleCode | null)[] = ['SYSZZ_USER', 'SYZG_USER', 'PKGDZ_USER']
const ofSeveralMills = withoutMachines.slice(1)

export const job = (): Column<StaffMember> => ({ key: 'jobTypeName', title: t('leader_module.workTypeLabel'), joins: true })

export const machines = (): Column<StaffMember> => ({
  key: 'machines',
  title: t('leader_module.watchStationLabel'),
  value: person => formatTendedMachines(person.machines),
  prose: true,
})

export function staffColumns(shows: StaffList['shows']) {
  // The role is read once per call, so columns that are already built don't follow a later change
  // of role.
  const role = useSystemStore().currentRole
  const tendMachines = !withoutMachines.includes(role)
  const all: Record<StaffList['shows'][number], Column<StaffMember>> = {
    job: job(),
    machines: { ...machines(), show: tendMachines },
    output: {
      key: 'output',
      title: t('production_module.output'),
      unit: '(kg)',
      figure: 2,
      joins: true,
      sort: true,
      show: tendMachines,
    },
    factory: { key: 'factoryName', title: t('leader_module.factory'), show: ofSeveralMills.includes(role) },
  }
  return shows.map(column => all[column])
}

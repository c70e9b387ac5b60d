import { t } from '@/texts'
import { machineTag, type TendedMachine } from '../model'

/** The rules in which the two forms for wrongly assigned machines differ. */
export interface Manner {
  short(machine: TendedMachine): string
  long(machine: TendedMachine): string
  /** The number of the machine, in the format that the request needs. */
  numberOf(machine: TendedMachine): string | number | undefined
  inOrder(machines: readonly TendedMachine[]): readonly TendedMachine[]
  /** The moment at which the picker applies the selection: after a tap on its button, or at once with each tap on a machine. */
  picks: 'confirm' | 'immediate'
  /** Whether a corrected share also changes in the list of assigned machines. */
  correctsBoth: boolean
}

export const byTag: Manner = {
  short: machineTag,
  long: ({ machineName }) => machineName,
  numberOf: ({ machineNum }) => machineNum,
  inOrder: machines => machines,
  picks: 'confirm',
  correctsBoth: false,
}

const label = ({ machineNo, machineName }: TendedMachine) => machineNo || machineName

function digits({ machineNo, machineName }: TendedMachine) {
  const figures = (machineNo || machineName).replace(/\D/g, '')
  return figures ? Number(figures) : undefined
}

export const byNumber: Manner = {
  short: label,
  long: machine =>
    t(machine.processName === 'WP_Winding' ? 'report_module.windingMachine' : 'report_module.fineSpinningMachine') + label(machine),
  numberOf: digits,
  inOrder: machines => [...machines].sort((a, b) => (digits(a) ?? 0) - (digits(b) ?? 0)),
  picks: 'immediate',
  correctsBoth: true,
}

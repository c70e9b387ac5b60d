import { useDict } from '@/kit'
import { readFields, type Fields } from '@/shared/approval'
import { formatMissedShiftLabel, type MissedPunch } from './model'

/** Describes a punch and its shift. `labelIn` reads the punch from a request. */
export function usePunchLabel() {
  const modes = useDict('work_mode')
  const states = useDict('CARD_BUSI_STATUS')
  const labelOf = (punch: MissedPunch) => formatMissedShiftLabel(punch, { modes: modes.label, states: states.label })
  return { labelOf, labelIn: (form: Fields) => labelOf(readFields(form.originData)) }
}

import { useDict } from '@/kit'
import { formatMissedShiftLabel, type Correction, type MissedPunch } from './model'

/**
 * Returns two functions that describe a punch and its shift: `labelOf` takes the punch, `labelIn` the fields of a
 * correction request. `words` are the requests for the words in these texts.
 */
export function usePunchLabel() {
  const modes = useDict('work_mode')
  const states = useDict('CARD_BUSI_STATUS')
  const labelOf = (punch: MissedPunch) => formatMissedShiftLabel(punch, { modes: modes.label, states: states.label })
  return { words: [modes, states], labelOf, labelIn: ({ originData = {} }: Correction) => labelOf(originData) }
}

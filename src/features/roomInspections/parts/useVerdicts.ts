import { useDict } from '@/kit'
import { wordText } from '@/texts'
import { verdictOf, type Inspection, type Verdict } from '../model'

/**
 * Returns a function that gives the name and colour of an inspection's result. The name comes from the back end, if
 * it has one.
 */
export function useVerdicts() {
  const names = useDict('hostel_inspect_result_level')
  return (level: Inspection['resultLevel']): Verdict | undefined => {
    const verdict = verdictOf(level)
    return verdict && { ...verdict, text: wordText(names.label(level)) || verdict.text }
  }
}

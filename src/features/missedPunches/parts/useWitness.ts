import { ref, watch } from 'vue'
import { reasonOf } from '@/core'
import { useLoad } from '@/kit'
import { t } from '@/texts'
import { getStaffName } from '../api'

const typingRests = 500

/** The witness of a correction request, found by work number. */
export function useWitness() {
  const workCode = ref('')
  const asked = ref('')
  watch(workCode, (code, _, onCleanup) => {
    const rest = setTimeout(() => { asked.value = code.trim() }, typingRests)
    onCleanup(() => clearTimeout(rest))
  })
  const name = useLoad({ key: () => asked.value, load: getStaffName })
  const isAsked = () => asked.value === workCode.value.trim()

  return {
    workCode,
    get name() { return isAsked() ? name.data ?? '' : '' },
    get error() { return isAsked() && name.state === 'failed' ? reasonOf(name.error, t('common.loadFailed')) : undefined },
    /**
     * Finds the witness at once, while `name` waits until the user has stopped typing. Needed for a form that is sent
     * right after the last digit.
     */
    async find() {
      const code = workCode.value.trim()
      const found = code && await getStaffName(code)
      return found ? { name: found, workCode: code } : undefined
    },
  }
}

import { computed, ref } from 'vue'
import { useSystemStore } from '@/core'
import { processText, useLoad, type Choice } from '@/kit'
import { getEquipment } from '../api'
import { usualEquipment } from '../model'

/**
 * The equipment in a fault report. At first it is the equipment that the user's role reports most often. A tap on the
 * selected equipment clears the choice.
 */
export function useEquipment() {
  const system = useSystemStore()
  const load = useLoad({ load: getEquipment, empty: [] })
  const tapped = ref<string | null>()

  const chosen = computed(() => tapped.value === undefined
    ? usualEquipment(load.data, system.sessionInfo?.roleList ?? [])
    : load.data.find(({ remark }) => remark === tapped.value))

  const choice: Choice = {
    get entries() { return load.data.map(({ remark }) => ({ value: remark, label: processText(remark.replace('工序', ''))! })) },
    get selected() { return chosen.value?.remark ?? null },
    pick: remark => { tapped.value = remark === chosen.value?.remark ? null : remark },
  }
  return { load, choice, tapped, get chosen() { return chosen.value } }
}

import { computed } from 'vue'
import { extend, useDict } from '@/kit'

/**
 * The types of room inspections. Plans of the type `byRoom` name their rooms; in others the user chooses the rooms. Some
 * back ends begin the list with an empty entry.
 */
export function useInspectionTypes() {
  const dict = useDict('hostel_inspect_plan_type')
  const types = extend(dict, { get data() { return dict.data.filter(({ value, label }) => value && label) } })
  return { types, byRoom: computed(() => types.data[0]?.value ?? '1') }
}

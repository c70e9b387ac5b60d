import { computed } from 'vue'
import { useDict } from '@/kit'

/**
 * The types of room inspections. Plans of the type `byRoom` name their rooms; in others the user chooses the rooms. Some
 * back ends begin the list with an empty entry.
 */
export function useInspectionTypes() {
  const types = useDict('hostel_inspect_plan_type')
  return { types, byRoom: computed(() => types.data.find(({ value, label }) => value && label)?.value ?? '1') }
}

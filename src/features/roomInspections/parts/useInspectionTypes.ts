import { computed } from 'vue'
import { useDict } from '@/kit'

/** The types of room inspections. Plans of the type `byRoom` name their rooms; in others the user chooses the rooms. */
export function useInspectionTypes() {
  const types = useDict('hostel_inspect_plan_type')
  return { types, byRoom: computed(() => types.data[0]?.value ?? '1') }
}

export { default as Avatar } from './Avatar.vue'
export type { StaffCardInfo } from './staffInfo'
export { useStaffCard } from './useStaffCard'

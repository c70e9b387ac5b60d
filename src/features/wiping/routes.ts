import { definePage } from '@/core'

/** When which spinning frame is cleaned. */
export const wipingPlan = definePage('mod/wiping/wipingPlan', { title: 'wiping_module.title' })
export const parkWipingPlan = definePage('mod/YQZ/wiping/wipingPlan', { title: 'wiping_module.title' })

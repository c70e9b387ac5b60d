import { shallowRef, watch } from 'vue'
import { online } from '@/platform'

/**
 * A counter that grows when all failed requests should be repeated, such as when the phone is back online: they
 * usually failed for the same reason.
 */
export const retries = shallowRef(0)

watch(online, isBack => { if (isBack) retries.value++ })

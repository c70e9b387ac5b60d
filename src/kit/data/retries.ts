import { shallowRef, watch } from 'vue'
import { online } from '@/platform'

/** Grows when all that has failed should be asked for again. It mostly failed for one reason. */
export const retries = shallowRef(0)

watch(online, isBack => { if (isBack) retries.value++ })

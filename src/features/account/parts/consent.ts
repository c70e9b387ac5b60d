import { ref, watch } from 'vue'
import { storage } from '@/platform'

const storedUnder = 'zel-agreement-agreed'

/** Whether the user agrees to the terms. Without consent only biometric login is possible. */
export const agreed = ref(Boolean(storage.get(storedUnder)))

watch(agreed, yes => { if (yes) storage.set(storedUnder, true); else storage.remove(storedUnder) })

import { shallowRef } from 'vue'
import type { Board } from '../model'

/** What has just been published: whoever comes back to the forum finds it there. */
export const published = shallowRef<{ board: Board }>()

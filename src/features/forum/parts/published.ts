import { shallowRef } from 'vue'
import type { Board } from '../model'

/** The board of the post that was just published. The forum opens there. */
export const published = shallowRef<{ board: Board }>()

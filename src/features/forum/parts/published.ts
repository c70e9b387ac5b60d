import { shallowRef } from 'vue'
import type { Board } from '../model'

/** The board of the post that the user has just published. The forum opens with this board. */
export const published = shallowRef<{ board: Board }>()

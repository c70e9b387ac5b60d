import { storage } from '@/platform'
import type { SectionId } from '../sections/ids'

const storedUnder = 'zel-card-heights'
const heights = storage.get<Partial<Record<SectionId, number>>>(storedUnder) ?? {}

/** The height in pixels that a home card last had on this phone. The card's placeholder reserves this space. */
export const lastHeightOf = (id: SectionId) => heights[id]

export function keepHeight(id: SectionId, height: number) {
  if (heights[id] === height) return
  heights[id] = height
  storage.set(storedUnder, heights)
}

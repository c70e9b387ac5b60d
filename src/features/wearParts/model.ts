/** Wear parts of a spinning frame, replaced while it is wiped. */
export const partKeys = ['steelRing', 'upperApron', 'lowerApron', 'meshRing'] as const
export type PartKey = typeof partKeys[number]

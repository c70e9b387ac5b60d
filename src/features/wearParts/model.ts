/** What wears off at a spinning frame and is changed while it is wiped. */
export const partKeys = ['steelRing', 'upperApron', 'lowerApron', 'meshRing'] as const
export type PartKey = typeof partKeys[number]

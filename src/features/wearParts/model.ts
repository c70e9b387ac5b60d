/** The kinds of wear parts in a spinning frame. They are replaced while the frame is wiped. */
export const partKeys = ['steelRing', 'upperApron', 'lowerApron', 'meshRing'] as const
export type PartKey = typeof partKeys[number]

/** Faults of a spindle, numbered as in the back end. */
export const SpindleKind = { lagging: 0, empty: 1, weakTwist: 2 } as const
export type SpindleKind = typeof SpindleKind[keyof typeof SpindleKind]

/** The kinds of faulty spindles, with the numbers of the back end. An empty spindle spins no yarn. */
export const SpindleKind = { lagging: 0, empty: 1, weakTwist: 2 } as const
export type SpindleKind = typeof SpindleKind[keyof typeof SpindleKind]

/** How a spindle goes wrong, as the back end numbers it. */
export const SpindleKind = { lagging: 0, empty: 1, weakTwist: 2 } as const
export type SpindleKind = typeof SpindleKind[keyof typeof SpindleKind]

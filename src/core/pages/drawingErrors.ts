/**
 * Matches Vue's description of an error that leaves a component empty. A development build describes the place in
 * words, a production build by a code.
 */
const drawing = /(setup|render) function|runtime-[01]$/

/** Whether an error leaves a component empty. `where` is the third argument of `onErrorCaptured`. */
export const isDrawingError = (where: string) => drawing.test(where)

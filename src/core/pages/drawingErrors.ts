/** Matches the places that Vue names for errors which leave a component empty: words in development, codes in a build. */
const drawing = /(setup|render) function|runtime-[01]$/

/** Whether an error leaves a component empty. `where` is the third argument of `onErrorCaptured`. */
export const isDrawingError = (where: string) => drawing.test(where)

/** Vue's names, and in a build its numbers, for the errors that leave nothing to see of a component. */
const drawing = /(setup|render) function|runtime-[01]$/

/** Whether an error leaves a hole in the page; `where` is what Vue tells about it. */
export const isDrawingError = (where: string) => drawing.test(where)

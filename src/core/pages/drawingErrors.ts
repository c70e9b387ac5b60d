/** Names and build codes that Vue gives to errors which leave a component empty. */
const drawing = /(setup|render) function|runtime-[01]$/

/** Whether an error leaves a component empty. `where` is Vue's description of its origin. */
export const isDrawingError = (where: string) => drawing.test(where)

/** The one clock of the app. */
export const now = () => new Date()

/** Words as the back end sends them, to compare with or to send back. What the app itself says stands in the catalogs. */
export const asSent = <Words>(words: Words) => words

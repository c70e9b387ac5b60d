/** Marks words of the back end, to compare with or to send. Texts of the app itself stand in the catalogs. */
export const asSent = <Words>(words: Words) => words

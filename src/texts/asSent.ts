/** Marks words that the app sends to the back end or compares with its replies. Texts of the app itself stand in the catalogs. */
export const asSent = <Words>(words: Words) => words

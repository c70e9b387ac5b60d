/**
 * Writes a number with at most three decimals. Some back ends don't round their figures, and even rounded ones can read
 * 1.7999999999999998 once they are added up.
 */
export const figureText = (figure: number) => String(Number(figure.toFixed(3)))

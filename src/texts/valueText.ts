/**
 * Writes a value, numbers with at most three decimals. Some back ends don't round their figures, and even rounded ones
 * can read 1.7999999999999998 once they are added up.
 */
export const valueText = (value: string | number) => String(typeof value === 'number' ? Number(value.toFixed(3)) : value)

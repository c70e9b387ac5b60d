export const tenths = (value: number) => Math.round(value * 10) / 10

export const hundredths = (value: number) => Math.round(value * 100) / 100

export const average = (some: readonly number[]) => some.length ? some.reduce((sum, one) => sum + one, 0) / some.length : undefined

import { valueText } from '@/texts/valueText'

/** Shown in place of a missing value. */
export const NO_VALUE = '--'

export interface ValueFormat {
  precision?: number
  placeholder?: string
  divisor?: number
  /** Whether commas separate the thousands. By default they do; codes and numbers of machines need none. */
  thousandSeparator?: boolean
  suffix?: string
}

/** Kilograms written as tons: 1234567 is "1,234.57". */
export const inTons: ValueFormat = { precision: 2, divisor: 1000 }

/** Formats a number: 1234.5 is "1,234.5". Returns `placeholder` for anything that isn't a number. */
export function displayValue(value: unknown, format: number | ValueFormat = {}): string {
  const { precision, placeholder = NO_VALUE, divisor = 1, thousandSeparator = true, suffix = '' } =
    typeof format === 'number' ? { precision: format } : format
  const figure = toNumber(value) / divisor
  if (!Number.isFinite(figure) || !Number.isFinite(divisor)) return placeholder

  const text = precision === undefined ? valueText(figure) : toDecimals(figure, precision)
  return (thousandSeparator ? groupThousands(text) : text) + suffix
}

/** Adds up a figure of all rows. A missing figure counts as 0. */
export const sumOf = <Row>(rows: readonly Row[], figureOf: (row: Row) => number | null | undefined) =>
  rows.reduce((sum, row) => sum + (figureOf(row) ?? 0), 0)

/** Shortens a count, such as of likes: 9999 is "9999", 12000 is "1.2w" (w is short for 10,000). */
export function shortCount(count: number) {
  const known = Number.isFinite(count) ? Math.max(0, count) : 0
  return known < 10_000 ? String(Math.floor(known)) : `${(known / 10_000).toFixed(1).replace('.0', '')}w`
}

interface CurrencyFormat { precision?: number, prefix?: string, suffix?: string }

/** Formats an amount of money. Texts that aren't numbers stay unchanged. */
export function formatCurrency(value: unknown, format: string | CurrencyFormat = {}): string {
  const { precision = 2, prefix = '', suffix = '' } = typeof format === 'string' ? { suffix: format } : format
  if (Number.isNaN(toNumber(value))) return typeof value === 'string' ? value : ''
  return prefix + displayValue(value, { precision, suffix })
}

export const displayText = (text: string | number | null | undefined, placeholder = NO_VALUE) => String(text || placeholder)

function toNumber(value: unknown): number {
  if (typeof value === 'number') return value
  return typeof value === 'string' && /^\s*[+-]?(\d+\.?\d*|\.\d+)\s*$/.test(value) ? Number(value) : NaN
}

/** Rounds to `precision` decimals. Writes no minus before zero: -0.001 is "0.00". */
const toDecimals = (figure: number, precision: number) =>
  figure.toFixed(Math.min(Math.max(Math.trunc(precision), 0), 20)).replace(/^-(?=[0.]+$)/, '')

const groupThousands = (text: string) => text.replace(/^-?\d+/, whole => whole.replace(/\B(?=(\d{3})+$)/g, ','))

import { count, t, wordText } from '@/texts'
import type { Amount } from '../requests/readers'
import { formatCurrency, NO_VALUE } from './values'

/** Returns the unit of an amount. Words in its place have none. */
export const unitOf = (amount: Amount | null | undefined) => typeof amount === 'string' ? undefined : t('salary_module.yuan')

/** Writes an amount with its unit: "1,234.50元". Words in its place stand alone: "未发放" (not paid yet). */
export function inYuan(amount: Amount | null | undefined) {
  if (amount == null) return NO_VALUE
  return typeof amount === 'string' ? wordText(amount) : count(formatCurrency(amount), t('salary_module.yuan'))
}

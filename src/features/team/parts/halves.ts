import { formatDateTime, shiftNameAt } from '@/core'
import { useToday } from '@/kit'
import type { StaffMember } from '../api'

/**
 * The half of the day in which a person works; undefined for people who are off. Day workers count for the day shift,
 * since its hours are the same.
 */
export function halfOf({ shiftCode }: Pick<StaffMember, 'shiftCode'>): 'day' | 'night' | undefined {
  if (/休|假/.test(shiftCode ?? '')) return undefined
  return /晚|夜/.test(shiftCode ?? '') ? 'night' : 'day'
}

/** Returns the half of the day whose shift is running now. */
export const runningHalf = () => halfOf({ shiftCode: shiftNameAt(formatDateTime(useToday().value, 'yyyy-MM-dd HH:mm')) })!

import { apiGet } from '@/core'
import type { ShiftParams } from '@/kit'

/** The bags of dust of a shift and of its month, and what they weigh in kilograms. */
export interface DustPacking {
  shiftPackingNum?: number | null
  dayOutput?: number | null
  monthPackingNum?: number | null
  monthWeight?: number | null
}

export async function getDustPacking({ planStartTimeX }: ShiftParams): Promise<DustPacking> {
  const rows = await apiGet<(DustPacking & { processName: string })[]>({
    url: 'mesmultidata/output/{jobType}/day/list',
    params: { workStartTime: planStartTimeX },
  })
  return rows?.find(({ processName }) => ['WP_Package', 'WP_Auxiliary'].includes(processName)) ?? {}
}

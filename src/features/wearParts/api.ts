import { apiGet, apiPost, compareMachineCode } from '@/core'
import { asSent } from '@/texts'
import { partKeys, type PartKey } from './model'

const consumption = (name: string) => `mesmultidata/worktable/{jobType}/material/consumption/${name}`

export const getFrames = async (workDate: string) =>
  ((await apiGet<(string | number)[] | null>({ url: consumption('machineList'), params: { workDate } })) ?? [])
    .map(String)
    .sort(compareMachineCode)

export interface Brand { materialKey: PartKey, brandName: string, brandCode: string }

export const getBrands = () => apiGet<Brand[]>(consumption('brandList'))

export const getSpecs = (params: { materialKey: PartKey, brand: string }) =>
  apiGet<{ specName: string, specCode: string }[]>({ url: consumption('specList'), params })

/** What of one kind was changed at a frame, by the codes of its brand and spec. */
export interface Part {
  materialKey: PartKey
  materialName?: string
  brand: string
  spec: string
  replaceCount: number | null
}

export type Frame = { workDate: string, machineNum: string }

export const getParts = (params: Frame) => apiGet<Part[]>({ url: consumption('detail'), params })

/** 0 keeps a draft, 1 submits. */
export interface FrameParts extends Frame { status: 0 | 1, materials: Part[] }

export const saveParts = (data: FrameParts) => apiPost({ url: consumption('save'), data })

/** A row of the month, in words. */
export interface ChangedPart {
  machineNum?: string
  materialName?: string
  materialKey?: PartKey
  brand?: string
  spec?: string
  replaceCount?: number
  replaceTime?: string
  /** "10:25" today, else "20日11:25" */
  replaceTimeText?: string
  modified?: boolean
}

const names = asSent({ steelRing: '钢丝圈', upperApron: '上皮圈', lowerApron: '下皮圈', meshRing: '网格圈' })

export const getMonthParts = async (params: { yearMonth: string }) =>
  (await apiGet<ChangedPart[] | null>({ url: consumption('monthList'), params }) ?? [])
    .map((part): ChangedPart => ({ ...part, materialKey: partKeys.find(key => names[key] === part.materialName) }))

const hasParts = async ({ workDate, machineNum, materials }: FrameParts) => {
  const saved = await getParts({ workDate, machineNum }) ?? []
  return materials.every(({ materialKey, brand, spec, replaceCount }) => saved.some(part =>
    part.materialKey === materialKey && part.brand === brand && part.spec === spec && part.replaceCount === replaceCount))
}

export const isDraftSaved = async (parts: FrameParts) => !parts.status && await hasParts(parts)

/** Returns when equal parts of the frame were submitted: only then do they stand in the list of the month. */
export async function findSubmissions(parts: FrameParts) {
  if (!parts.status || !await hasParts(parts)) return []
  const rows = await getMonthParts({ yearMonth: parts.workDate.slice(0, 7) })
  return rows.filter(row => row.machineNum === parts.machineNum).map(({ replaceTime = '' }) => replaceTime)
}

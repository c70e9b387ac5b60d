import { apiGet, apiPost, compareMachineCode, flag, listOf, listOrEmpty, number, oneOf, orElse, record, text, textOrEmpty, type Read } from '@/core'
import { asSent } from '@/texts'

/** The kinds of wear parts in a spinning frame. They are replaced while the frame is wiped. */
export const partKeys = ['steelRing', 'upperApron', 'lowerApron', 'meshRing'] as const
export type PartKey = typeof partKeys[number]

const names = asSent({ steelRing: '钢丝圈', upperApron: '上皮圈', lowerApron: '下皮圈', meshRing: '网格圈' })
const partsUrl = (name: string) => `mesmultidata/worktable/{jobType}/material/consumption/${name}`

export const getFrames = async (workDate: string) =>
  (await apiGet({ url: partsUrl('machineList'), params: { workDate } }, listOrEmpty(text)))
    .sort(compareMachineCode)

const readBrand = record({ materialKey: oneOf(...partKeys), brandName: textOrEmpty, brandCode: textOrEmpty })
export type Brand = Read<typeof readBrand>

export const getBrands = () => apiGet(partsUrl('brandList'), listOf(readBrand))

export const getSpecs = (params: { materialKey: PartKey, brand: string }) =>
  apiGet({ url: partsUrl('specList'), params }, listOf(record({ specName: textOrEmpty, specCode: textOrEmpty })))

/** The parts of one kind that were replaced in a spinning frame. `brand` and `spec` are codes. */
const readPart = record({
  materialKey: oneOf(...partKeys),
  brand: textOrEmpty,
  spec: textOrEmpty,
  replaceCount: orElse(number, null),
})
export type Part = Read<typeof readPart> & { materialKey: PartKey }

export type Frame = { workDate: string, machineNum: string }

export const getParts = async (params: Frame) =>
  (await apiGet({ url: partsUrl('detail'), params }, listOrEmpty(readPart))).filter((part): part is Part => !!part.materialKey)

/** `status` is 0 to save a draft and 1 to submit the parts. */
export interface FrameParts extends Frame { status: 0 | 1, materials: Part[] }

export const saveParts = ({ materials, ...frame }: FrameParts) => apiPost({
  url: partsUrl('save'),
  data: {
    ...frame,
    materials: materials.map(({ materialKey, brand, spec, replaceCount }) =>
      ({ materialKey, materialName: names[materialKey], brand, spec, replaceCount })),
  },
})

/** A replaced part in the list of a month. Brand and specification are names, not codes. */
const readChangedPart = record({
  machineNum: text,
  materialName: text,
  materialKey: oneOf(...partKeys),
  brand: text,
  spec: text,
  replaceCount: number,
  /** The time of the replacement: "10:25" for today, "20日11:25" for earlier days. */
  replaceTimeText: text,
  modified: flag,
})
export type ChangedPart = Read<typeof readChangedPart>

export const getMonthParts = async (params: { yearMonth: string }) =>
  (await apiGet({ url: partsUrl('monthList'), params }, listOrEmpty(readChangedPart)))
    .map((part): ChangedPart => ({ ...part, materialKey: partKeys.find(key => names[key] === part.materialName) }))

const hasParts = async ({ workDate, machineNum, materials }: FrameParts) => {
  const saved = await getParts({ workDate, machineNum })
  return materials.every(({ materialKey, brand, spec, replaceCount }) => saved.some(part =>
    part.materialKey === materialKey && part.brand === brand && part.spec === spec && part.replaceCount === replaceCount))
}

export const isDraftSaved = async (parts: FrameParts) => !parts.status && await hasParts(parts)

/**
 * Returns when parts of this frame were submitted in the month, and whether that replaced an earlier submission. Drafts
 * aren't in the list of the month.
 */
export async function findSubmissions(parts: FrameParts) {
  if (!parts.status || !await hasParts(parts)) return []
  const rows = await getMonthParts({ yearMonth: parts.workDate.slice(0, 7) })
  return rows.filter(row => row.machineNum === parts.machineNum).map(({ replaceTimeText, modified }) => `${replaceTimeText} ${modified}`)
}

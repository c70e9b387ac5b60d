import { defineEntity } from '../../world'

/** Wear parts of a spinning frame, which are replaced during its wiping. */
export const wearParts = { steelRing: '钢丝圈', upperApron: '上皮圈', lowerApron: '下皮圈', meshRing: '网格圈' }
export type Material = keyof typeof wearParts

/** The replaced parts of one kind. Drafts may lack the number. */
export interface Part { material: Material, brand: string, spec: string, count: number | null }

export interface Parts { parts: readonly Part[], changed: Date, modified: boolean }

/** Records that users saved, keyed by wiping. A draft doesn't replace the submitted record until it is submitted itself. */
export const savedParts = defineEntity('parts of frames', () => new Map<string, { counted?: Parts, draft?: Parts }>())

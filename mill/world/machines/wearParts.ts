import { defineEntity } from '../../world'

/** Wear parts of a spinning frame. They are replaced during its wiping. */
export const wearParts = { steelRing: '钢丝圈', upperApron: '上皮圈', lowerApron: '下皮圈', meshRing: '网格圈' }
export type Material = keyof typeof wearParts

/** The replaced parts of one kind. In a draft, `count` can be null. */
export interface Part { material: Material, brand: string, spec: string, count: number | null }

export interface Parts { parts: readonly Part[], changed: Date, modified: boolean }

/**
 * The records of replaced parts that users saved, keyed by the id of the wiping. `counted` is the submitted record,
 * `draft` a later record that isn't submitted yet.
 */
export const savedParts = defineEntity(() => new Map<string, { counted?: Parts, draft?: Parts }>())

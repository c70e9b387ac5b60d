import { defineEntity } from '../../world'

/** The parts of a frame that wear off and are changed while it is wiped. */
export const materials = { steelRing: '钢丝圈', upperApron: '上皮圈', lowerApron: '下皮圈', meshRing: '网格圈' }
export type Material = keyof typeof materials

/** How many of one were changed. A draft may leave all of it open. */
export interface Part { material: Material, brand: string, spec: string, count: number | null }

export interface Parts { parts: readonly Part[], changed: Date, modified: boolean }

/** What users have saved, by the wiping of the frame. A draft stands beside what counts until it is submitted. */
export const saved = defineEntity('parts of frames', () => new Map<string, { counted?: Parts, draft?: Parts }>())

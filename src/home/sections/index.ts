import type { Component } from 'vue'
import type { AnyPage } from '@/core'
import type { SectionId } from './ids'

type LoadSection = () => Promise<{ default: Component }>

export interface Section {
  load: LoadSection
  /** Where one component draws several sections. */
  props?: object
  /** About how high it is, in rpx, so that what stands below doesn't move when it comes. */
  height?: number
  /** Opens from the head of its home. */
  more?: AnyPage
}

const registered = new Map<SectionId, Section>()

/** Tells the home who draws these sections. */
export function defineHomeSections(sections: Partial<Record<SectionId, LoadSection | Section>>) {
  for (const [id, section] of Object.entries(sections))
    registered.set(id as SectionId, typeof section === 'function' ? { load: section } : section)
}

export const sectionOf = (id: SectionId) => registered.get(id)

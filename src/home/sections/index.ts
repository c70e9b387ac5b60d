import type { Component } from 'vue'
import type { AnyPage } from '@/core'
import type { SectionId } from './ids'

type LoadSection = () => Promise<{ default: Component }>

export interface Section {
  load: LoadSection
  /** Props for a component that draws several sections. */
  props?: object
  /** The approximate height in rpx. It reserves the space until the section has loaded. */
  height?: number
  /** The page that opens from the head of a home with this section. */
  more?: AnyPage
}

const registered = new Map<SectionId, Section>()

/** Registers the components that draw these sections. */
export function defineHomeSections(sections: Partial<Record<SectionId, LoadSection | Section>>) {
  for (const [id, section] of Object.entries(sections))
    registered.set(id as SectionId, typeof section === 'function' ? { load: section } : section)
}

export const sectionOf = (id: SectionId) => registered.get(id)

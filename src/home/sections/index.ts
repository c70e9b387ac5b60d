import type { Component } from 'vue'
import type { AnyPage } from '@/core'
import type { SectionId } from './ids'

export interface SectionCode { default: Component }
type LoadSection = () => Promise<SectionCode>

export interface Section {
  load: LoadSection
  /** The props for the component, if several cards share it with different props. */
  props?: object
  /** The page that a tap on the head of the home opens, if the home has this card. */
  more?: AnyPage
}

const registered = new Map<SectionId, Section>()

/** Registers the components for home cards, by their ids. */
export function defineHomeSections(sections: Partial<Record<SectionId, LoadSection | Section>>) {
  for (const [id, section] of Object.entries(sections))
    registered.set(id as SectionId, typeof section === 'function' ? { load: section } : section)
}

export const sectionOf = (id: SectionId) => registered.get(id)

import type { InjectionKey } from 'vue'

/** The period and tabs of the page as text. When it changes, tables scroll back to their first row. */
export const subjectKey: InjectionKey<() => string> = Symbol('subject')

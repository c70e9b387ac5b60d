import type { InjectionKey } from 'vue'

/** The period and the labels of the chosen tabs of the page as text. When it changes, tables scroll back to their first row. */
export const subjectKey: InjectionKey<() => string> = Symbol('subject')

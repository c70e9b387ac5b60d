import type { InjectionKey } from 'vue'

/** Names the period and tabs whose figures a page shows: for others its tables begin at their first row. */
export const subjectKey: InjectionKey<() => string> = Symbol('subject')

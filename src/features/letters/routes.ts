/*
 * Defines the pages for letters to two offices. Both offices share the same three components, and
 * the `to` that a route passes as a prop tells them apart. `histories` and `details` are keyed by
 * office, so code that knows the office can look up its page.
 */
import { definePage } from '@/core'

/** The offices to which employees write: the logistics department and the chairman of the group. */
export type Office = 'logistics' | 'chairman'

const logistics = { to: 'logistics' } satisfies { to: Office }
const chairman = { to: 'chairman' } satisfies { to: Office }
/**
 * The imports stand in functions, so a component is loaded only when its page needs it.
 */
const form = () => import('./pages/LetterForm.vue')
const list = () => import('./pages/Letters.vue')
const detail = () => import('./pages/LetterDetail.vue')

export const employeeVoice = definePage('mod/mylife/employeeVoice', { title: 'employeeVoice', load: form, props: logistics })
export const chairmanMail = definePage('mod/main/chairmanMail', { title: 'mail', load: form, props: chairman, entry: true })

export const histories = {
  logistics: definePage('mod/mylife/employeeVoiceHistory', { title: 'employeeVoice_module.history', load: list, props: logistics }),
  chairman: definePage('mod/chairmanMail/chairmanMailHistory', { title: 'employeeVoice_module.history', load: list, props: chairman }),
}
export const details = {
  logistics: definePage<'id'>('mod/mylife/employeeVoiceDetail', { title: 'employeeVoice_module.detail', load: detail, props: logistics }),
  chairman: definePage<'id'>('mod/chairmanMail/chairmanMailDetail', { title: 'employeeVoice_module.detail', load: detail, props: chairman }),
}

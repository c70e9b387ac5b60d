import { definePage } from '@/core'

type Keys = 'url' | 'title'

const load = () => import('./pages/WebViewer.vue')

/** Shows a web page within the app. `title` names it. */
export const webViewer = definePage<Keys>('mod/common/webViewer', { title: { text: '' }, load })

/** Opened by its address alone. */
export const serviceVoice = definePage<Keys>('mod/mylife/serviceVoiceWebview', { title: 'home_module.serviceVoice', load })

/** It has the whole screen; the phone's own way back leads out. */
export const miniGame = definePage<Keys>('mod/mylife/gameWebview', { title: { text: '' }, load, props: { isBare: true } })

import { definePage } from '@/core'

type Keys = 'url' | 'title'

const load = () => import('./pages/WebViewer.vue')

/** Shows any web page within the app, under the given title. */
export const webViewer = definePage<Keys>('mod/common/webViewer', { title: { text: '' }, load })

/** A web page with a fixed title. */
export const serviceVoice = definePage<Keys>('mod/mylife/serviceVoiceWebview', { title: 'home_module.serviceVoice', load })

/** A web page in full screen, without the app's title bar. The phone's back button closes it. */
export const miniGame = definePage<Keys>('mod/mylife/gameWebview', { title: { text: '' }, load, props: { isBare: true } })

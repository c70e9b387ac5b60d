import { definePage } from '@/core'

type Keys = 'url' | 'title'

const load = () => import('./pages/WebViewer.vue')

/** Shows a web page within the app. `title` is its title. */
export const webViewer = definePage<Keys>('mod/common/webViewer', { title: { text: '' }, load })

/** A web page that is opened with its address only; the title is fixed. */
export const serviceVoice = definePage<Keys>('mod/mylife/serviceVoiceWebview', { title: 'home_module.serviceVoice', load })

/** A page in full screen. The phone's back button closes it. */
export const miniGame = definePage<Keys>('mod/mylife/gameWebview', { title: { text: '' }, load, props: { isBare: true } })

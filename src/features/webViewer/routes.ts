import { definePage } from '@/core'

/** Shows a web page within the app. `title` names it. */
export const webViewer = definePage<'url' | 'title'>('mod/common/webViewer', {
  title: { text: '' },
  load: () => import('./pages/WebViewer.vue'),
})

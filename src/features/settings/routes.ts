/*
 * Defines the settings pages, whose components are imported only when their loaders are called.
 */
import { definePage } from '@/core'

export const settings = definePage('mod/settings/settings', {
  title: 'sheZhi',
  load: () => import('./pages/Settings.vue'),
})

export const bioSettings = definePage('mod/settings/bioSettings', {
  title: 'bio.settingsTitle',
  load: () => import('./pages/BioSettings.vue'),
})

import { definePage } from '@/core'

export const video = definePage<'id'>('mod/main/video', { title: 'video', load: () => import('./pages/Feed.vue'), entry: true })
export const themePlayer = definePage<'themeId' | 'episodeId'>('mod/video/theme', {
  title: 'video_module.videoCollection',
  load: () => import('./pages/ThemePlayer.vue'),
})
/** With `from` "video", a tap on a video closes the page and plays the video in the feed. */
export const videoList = definePage<'from' | 'search', { id: string }>('mod/video/video-list', {
  title: 'video_module.videoList',
  load: () => import('./pages/VideoList.vue'),
})
export const themeList = definePage<'from' | 'search', { themeId: string }>('mod/video/video-theme-list', {
  title: 'video_module.videoCollectionList',
  load: () => import('./pages/ThemeList.vue'),
})
export const favourites = definePage('mod/video/video-collect', {
  title: 'video_module.myCollections',
  load: () => import('./pages/Favourites.vue'),
})

import { computed, ref, shallowReactive, watch } from 'vue'
import type { PagedLoad } from '@/kit'
import { addMissingDetails } from '../api'
import { videoAtHand, type Video } from '../model/video'

/**
 * Adds videos to the feed that the user has chosen on another page. A chosen video follows the current one, or begins
 * a new feed. If the feed has the same video again further on, it is left out there.
 */
export function useChosen(feed: PagedLoad<Video>, asked: string | undefined) {
  const at = ref(0)
  const chosen = shallowReactive<{ video: Video, after?: string }[]>([])
  const videos = computed(() => {
    const all = feed.data.filter(video => !chosen.some(one => one.video.id === video.id))
    for (const { video, after } of chosen) all.splice(all.findIndex(({ id }) => id === after) + 1, 0, video)
    return all
  })
  // Keeps the current video in view when the feed reloads. If it was deleted, the next one takes its place.
  watch(videos, (all, before) => {
    const place = all.findIndex(({ id }) => id === before[at.value]?.id)
    at.value = place < 0 ? Math.max(0, Math.min(at.value, all.length - 1)) : place
  }, { flush: 'sync' })

  function show({ id }: { id: string }) {
    const video = videoAtHand(id)
    if (!video) return
    addMissingDetails(video).catch(error => console.warn('[video] Not all is known of a film', error))
    if (!videos.value.includes(video)) chosen.push({ video, after: videos.value[at.value]?.id })
    at.value = videos.value.indexOf(video)
  }

  const isFeedReady = () => !feed.busy && feed.moreState !== 'loading'

  /**
   * Brings a video into view that may be further on in the feed, and returns whether it was found. Gives up when the user
   * moves on to another video.
   */
  async function find(id: string) {
    await until(isFeedReady)
    const place = at.value
    while (!videoAtHand(id) && feed.hasMore && feed.moreState === 'idle' && at.value === place) {
      await feed.more()
      await until(isFeedReady)
    }
    if (!videoAtHand(id) || at.value !== place) return false
    show({ id })
    return true
  }

  const goToAsked = () => { at.value = Math.max(0, videos.value.findIndex(({ id }) => id === asked)) }
  if (videoAtHand(asked)) show({ id: asked! })
  else if (asked) watch(() => feed.state === 'ready', goToAsked, { once: true })
  return { videos, at, show, find }
}

async function until(isTrue: () => boolean) {
  if (isTrue()) return
  await new Promise<void>(resolve => {
    const stop = watch(isTrue, () => {
      stop()
      resolve()
    })
  })
}

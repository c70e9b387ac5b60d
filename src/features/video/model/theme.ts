import { reactive } from 'vue'
import { listOf, number, onSessionEnd, record, text, time, type Read } from '@/core'
import { t } from '@/texts'
import { keepVideo, readVideo, type Video } from './video'

export const readTheme = record({
  id: text,
  name: text,
  videoCount: number,
  videoFiles: listOf(sent => readVideo(sent)), // `readVideo` isn't defined yet, since both modules import each other.
  updateTime: time,
  thumSaveFileName: text,
})
export type SentTheme = Read<typeof readTheme>

/** A collection of videos, such as a course. */
export interface Theme {
  readonly id: string
  name: string
  count: number
  /** The videos in their order. Undefined until they are loaded. */
  episodes?: Video[]
  updateTime: string
  cover: string
}

const known = new Map<string, Theme>()
onSessionEnd(() => known.clear())

export const themeAtHand = (id: string | undefined) => id === undefined ? undefined : known.get(id)

/** Writes a reply into the object of the collection. `askedAt` is the time of the request. */
export function keepTheme(sent: SentTheme, askedAt: number): Theme {
  const id = sent.id ?? ''
  const theme = known.get(id) ?? reactive<Theme>({ id, name: '', count: 0, updateTime: '', cover: '' })
  known.set(id, theme)
  theme.name = sent.name?.trim() || theme.name || t('video_module.videoCollection')
  theme.updateTime = sent.updateTime || theme.updateTime
  theme.cover = sent.thumSaveFileName || theme.cover
  if (sent.videoFiles) theme.episodes = inOrder(sent.videoFiles.map(video => keepVideo(video, askedAt)))
  theme.count = sent.videoCount || theme.episodes?.length || 0
  for (const [place, episode] of (theme.episodes ?? []).entries()) Object.assign(episode, { theme, number: episode.order || place + 1 })
  return theme
}

/** Sorts the videos of a collection by their number. Videos without a number come last. */
export const inOrder = <Episode extends Pick<Video, 'order'>>(episodes: readonly Episode[]) =>
  [...episodes].sort((a, b) => (a.order || Infinity) - (b.order || Infinity) || 0)

const rangeSize = 4

/** Divides the videos of a collection into ranges such as "1-4集", each with the index of its first video. */
export const rangesOf = (episodes: readonly unknown[]) =>
  Array.from({ length: Math.ceil(episodes.length / rangeSize) }, (_, range) => {
    const start = range * rangeSize
    const end = Math.min(start + rangeSize, episodes.length)
    return { start, end, label: t('video_module.episodeRange', { from: start + 1, to: end }) }
  })

import { computed, onScopeDispose, reactive, ref, shallowReactive, watch, type Ref } from 'vue'
import { onSessionEnd, usePageShown } from '@/core'
import { online } from '@/platform'
import { isAhead, isMoving, isStuck, restartsAt, resumesAt, tries } from '../model/playback'
import type { Video } from '../model/video'
import { addressOf, forgetAddress } from './addresses'

/** How fast films play, until somebody says otherwise. */
export const rate = ref(1)
onSessionEnd(() => { rate.value = 1 })

interface Asked {
  /** Three, for the life of the page: film i plays in player i mod 3, so a step gives only one of them a new film. */
  players: Readonly<Ref<HTMLVideoElement[] | null>>
  videos: () => readonly Video[]
  at: () => number
  /** Something else wants to be read. */
  isHeld: () => boolean
}

export function usePlayback({ players, videos, at, isHeld }: Asked) {
  const shown = usePageShown()
  let shownSince = 0
  /** The film that each player has, and whether it shows a picture of it. */
  const holds = shallowReactive<(string | undefined)[]>([])
  const pictured = shallowReactive<boolean[]>([])
  const positions = new Map<string, number>()
  const failures = new Map<string, number>()
  const present = reactive({ isPlaying: false, isWaiting: true, hasFailed: false, time: 0, duration: 0 })

  const playerOf = (place: number) => players.value?.[(place + 3) % 3]
  const holdsFilm = (place: number) => !!videos()[place] && holds[(place + 3) % 3] === videos()[place]!.id
  const loaded = (place: number) => {
    const player = playerOf(place)
    if (!player || !holdsFilm(place) || !player.duration) return false
    const { buffered, currentTime, duration } = player
    const part = [...Array(buffered.length).keys()].find(
      part => buffered.start(part) <= currentTime + 0.1 && buffered.end(part) >= currentTime,
    )
    return isAhead({ currentTime, duration, loadedTo: part === undefined ? 0 : buffered.end(part) })
  }

  /** The line is for the film that plays, then for the next one, then for the one before. */
  function arrange() {
    const now = at()
    for (const place of [now - 1, now, now + 1]) if (!holdsFilm(place) || (place !== now && !shown.value)) release(place)
    if (!players.value || !videos()[now]) return
    if (!failures.has(videos()[now]!.id)) void give(now)
    if (!shown.value || !loaded(now)) return
    for (const place of [now + 1, now + 2, now - 1, now - 2])
      if (videos()[place]?.film) void addressOf(videos()[place]!.film).catch(() => {})
    if (videos()[now + 1]) void give(now + 1)
    if (!videos()[now + 1] || loaded(now + 1)) void give(now - 1)
  }

  function release(place: number) {
    const player = playerOf(place)
    const slot = (place + 3) % 3
    if (!player || holds[slot] === undefined) return
    holds[slot] = undefined
    pictured[slot] = false
    player.removeAttribute('src')
    player.load()
  }

  async function give(place: number) {
    const video = videos()[place]
    const player = playerOf(place)
    if (!video || !player || holdsFilm(place)) return
    holds[(place + 3) % 3] = video.id
    try {
      const address = video.film ? await addressOf(video.film) : video.address
      if (!address) throw new Error()
      if (holds[(place + 3) % 3] !== video.id) return
      player.defaultPlaybackRate = rate.value
      player.src = address
      player.currentTime = resumesAt(positions.get(video.id))
      if (place === at()) await play()
    } catch {
      fail(place, video)
    }
  }

  let retry: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(retry))

  /** An address may have run out: it is asked for anew, but not for ever. */
  function fail(place: number, video: Video) {
    if (videos()[place] !== video || !holdsFilm(place)) return
    forgetAddress(video.film)
    release(place)
    if (place !== at()) return
    dropTimers()
    const count = (failures.get(video.id) ?? 0) + 1
    failures.set(video.id, count)
    if (count < tries) retry = setTimeout(() => { if (videos()[at()] === video) void give(place) }, 500 * count)
    else Object.assign(present, { hasFailed: true, isWaiting: false })
  }

  async function play() {
    const player = playerOf(at())
    if (!player || !shown.value || !holdsFilm(at())) return
    if (isHeld()) return void (present.isWaiting = false)
    await player.play().catch((error: Error) => {
      // a page that was opened by its address may make no sound before a tap
      if (error.name === 'NotAllowedError') present.isWaiting = false
    })
  }

  function pause() {
    playerOf(at())?.pause()
  }

  function begin() {
    present.hasFailed = false
    present.isWaiting = true
    failures.clear()
    arrange()
  }

  let isFree = false
  /** Some web views let only those players make sound that a tap has started. */
  function freeAll() {
    if (isFree) return
    isFree = true
    for (const player of players.value ?? []) {
      if (player === playerOf(at())) continue
      void player.play().catch(() => {})
      player.pause()
    }
  }

  function toggle() {
    if (present.hasFailed) return begin()
    if (present.isPlaying) return pause()
    freeAll()
    void play()
  }

  const timers = new Set<ReturnType<typeof setTimeout>>()
  const later = (ms: number, run: () => void) => timers.add(setTimeout(run, ms))
  function dropTimers() {
    timers.forEach(clearTimeout)
    timers.clear()
  }
  onScopeDispose(dropTimers)

  function wait(player: HTMLVideoElement) {
    const before = player.currentTime
    dropTimers()
    later(240, () => { if (!isMoving(before, player.currentTime)) present.isWaiting = true })
    later(4000, () => {
      if (!present.isWaiting || !isStuck(before, player.currentTime) || performance.now() - shownSince < 6000) return
      player.pause()
      player.currentTime = restartsAt(player.currentTime)
      later(60, () => void play())
    })
  }

  /** What the players tell; all but the present one are only asked how far they are. */
  function onEvent({ type, target }: Event) {
    const player = target as HTMLVideoElement
    const slot = players.value!.indexOf(player)
    const place = [at(), at() + 1, at() - 1].find(place => (place + 3) % 3 === slot)!
    const video = videos()[place]
    if (type === 'fullscreenchange') player.controls = document.fullscreenElement === player
    if (!video || !holdsFilm(place)) return
    if (type === 'error') return fail(place, video)
    if (type === 'loadeddata') pictured[slot] = true
    if (['progress', 'canplaythrough', 'suspend'].includes(type)) arrange()
    if (place !== at()) return

    if (type === 'waiting') wait(player)
    if (type === 'playing' || (type === 'timeupdate' && !player.paused)) {
      if (present.isWaiting || type === 'playing') dropTimers()
      Object.assign(present, { isWaiting: false, hasFailed: false })
      failures.delete(video.id)
    }
    if (type === 'timeupdate') positions.set(video.id, player.currentTime)
    Object.assign(present, { isPlaying: !player.paused, time: player.currentTime, duration: player.duration || video.seconds })
  }
  const events = [
    'error', 'loadeddata', 'progress', 'canplaythrough', 'suspend', 'waiting', 'playing', 'play', 'pause', 'timeupdate',
    'durationchange', 'seeked', 'fullscreenchange',
  ]
  const listeners = Object.fromEntries(events.map(name => [name, onEvent]))

  const film = computed(() => videos()[at()]?.id)
  watch([film, players], (_, [before]) => {
    for (const player of players.value ?? []) if (player !== playerOf(at())) player.pause()
    if (before !== film.value) {
      dropTimers()
      clearTimeout(retry)
      failures.clear()
      Object.assign(present, { isPlaying: false, isWaiting: true, hasFailed: false, time: 0, duration: videos()[at()]?.seconds ?? 0 })
    }
    if (holdsFilm(at())) void play()
    arrange()
  }, { immediate: true, flush: 'post' })
  watch(() => [videos()[at() - 1]?.id, videos()[at() + 1]?.id], arrange, { flush: 'post' })
  watch(shown, isShown => {
    if (isShown) shownSince = performance.now()
    else pause()
    arrange()
    if (isShown) void play()
  }, { immediate: true, flush: 'post' })
  watch(online, isBack => { if (isBack && present.hasFailed) begin() })
  watch(rate, faster => { for (const player of players.value ?? []) player.defaultPlaybackRate = player.playbackRate = faster })

  return {
    present,
    listeners,
    /** Where a player lies among the films. */
    placeOf: (slot: number) => [at(), at() + 1, at() - 1].find(place => (place + 3) % 3 === slot)!,
    isPictured: (place: number) => holdsFilm(place) && !!pictured[(place + 3) % 3],
    toggle,
    pause,
    seek(time: number) {
      const player = playerOf(at())
      if (player) player.currentTime = time
    },
    /** The player itself fills the screen, with the browser's own controls. */
    fillScreen() {
      void playerOf(at())?.requestFullscreen?.().catch(() => {})
    },
  }
}

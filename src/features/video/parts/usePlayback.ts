import { computed, onScopeDispose, ref, shallowReactive, watch, type Ref } from 'vue'
import { usePageShown } from '@/core'
import { inFront, online } from '@/platform'
import { isAhead, isMoving, isStuck, isWhole, restartsAt, resumesAt, tries } from '../model/playback'
import type { Video } from '../model/video'
import { addressOf, forgetAddress } from './addresses'

/**
 * The playback speed of all open pages with videos, such as the feed and a course that was opened from it. It returns
 * to 1 when the last of these pages closes.
 */
export const rate = ref(1)
let openPages = 0

interface Asked {
  /**
   * The three players of the page. Video number i plays in player i mod 3, so a move to the next video loads only one
   * new video.
   */
  elements: Readonly<Ref<HTMLVideoElement[] | null>>
  videos: () => readonly Video[]
  at: () => number
  /** Whether the video has to pause, since a sheet covers it. */
  isHeld: () => boolean
}

/** The state of one of the three players. */
interface Player {
  film?: Video
  /** Whether the player shows a picture of the video. */
  hasPicture: boolean
  isPlaying: boolean
  isWaiting: boolean
  /** Whether the video couldn't be loaded in several tries. */
  hasFailed: boolean
  failures: number
  time: number
  duration: number
  timers: Set<ReturnType<typeof setTimeout>>
}

const createState = () => ({ hasPicture: false, isPlaying: false, isWaiting: true, hasFailed: false, failures: 0, time: 0, duration: 0 })

const playerCount = 3

export function usePlayback({ elements, videos, at, isHeld }: Asked) {
  openPages++
  onScopeDispose(() => { if (!--openPages) rate.value = 1 })

  const shown = usePageShown()
  let shownSince = 0
  const players = Array.from({ length: playerCount }, () => shallowReactive<Player>({ ...createState(), timers: new Set() }))
  /** The position at which each video was last left, keyed by the id of the video. */
  const positions = new Map<string, number>()

  const slotOf = (place: number) => (place + playerCount) % playerCount
  const playerAt = (place: number) => players[slotOf(place)]!
  const elementAt = (place: number) => elements.value?.[slotOf(place)]
  const placeOf = (slot: number) => [at(), at() + 1, at() - 1].find(place => slotOf(place) === slot)!
  const present = computed(() => playerAt(at()))
  const isAssigned = (place: number) => !!videos()[place] && playerAt(place).film?.id === videos()[place]!.id

  function later(player: Player, ms: number, run: () => void) {
    player.timers.add(setTimeout(run, ms))
  }
  function dropTimers({ timers }: Player) {
    timers.forEach(clearTimeout)
    timers.clear()
  }
  onScopeDispose(() => players.forEach(dropTimers))

  function isLoaded(place: number, isEnough = isAhead) {
    const element = elementAt(place)
    if (!element || !isAssigned(place) || !element.duration) return false
    const { buffered, currentTime, duration } = element
    const part = [...Array(buffered.length).keys()].find(
      part => buffered.start(part) <= currentTime + 0.1 && buffered.end(part) >= currentTime,
    )
    return isEnough({ currentTime, duration, loadedTo: part === undefined ? 0 : buffered.end(part) })
  }

  /**
   * Decides which videos may use the connection: the current one first, then the next one, then the previous one. A
   * page below another one loads nothing.
   */
  function arrange() {
    const now = at()
    const isCovered = !shown.value && inFront.value
    for (const place of [now - 1, now, now + 1]) if (!isAssigned(place) || (place !== now && !shown.value)) release(place)
    if (isCovered) stopLoading(now)
    if (!elements.value || !videos()[now] || isCovered) return
    assignVideo(now)
    if (!shown.value || !isLoaded(now)) return
    for (const place of [now + 1, now + 2, now - 1, now - 2]) prefetchAddress(videos()[place])
    assignVideo(now + 1)
    if (!videos()[now + 1] || isLoaded(now + 1) || playerAt(now + 1).hasFailed) assignVideo(now - 1)
  }

  /** Stops the download of a video, unless all of it has loaded. */
  function stopLoading(place: number) {
    if (!playerAt(place).hasFailed && !isLoaded(place, isWhole)) release(place)
  }
  const stopNeighbours = () => [at() - 1, at() + 1].forEach(stopLoading)

  const prefetched = new Set<string>()
  /** Requests the address of a video once. If that fails, only the player of the video tries again. */
  function prefetchAddress(video?: Video) {
    if (!video?.film || prefetched.has(video.film)) return
    prefetched.add(video.film)
    void addressOf(video.film).catch(() => {})
  }

  function release(place: number) {
    const player = playerAt(place)
    if (!player.film) return
    dropTimers(player)
    Object.assign(player, createState(), { film: undefined })
    empty(place)
  }

  function empty(place: number) {
    elementAt(place)?.removeAttribute('src')
    elementAt(place)?.load()
  }

  function assignVideo(place: number) {
    const film = videos()[place]
    if (!film || isAssigned(place)) return
    Object.assign(playerAt(place), createState(), { film, duration: film.seconds })
    void load(place)
  }

  async function load(place: number) {
    const player = playerAt(place)
    const element = elementAt(place)
    const film = player.film!
    try {
      const address = film.film ? await addressOf(film.film) : film.address
      if (!address) throw new Error()
      if (player.film !== film || !element) return
      element.defaultPlaybackRate = rate.value
      element.src = address
      element.currentTime = resumesAt(positions.get(film.id))
      if (player === present.value) await play()
    } catch {
      if (player.film === film) fail(place)
    }
  }

  /** Tries to load the video again with a new address, since the old one may have expired. After several tries it gives up. */
  function fail(place: number) {
    const player = playerAt(place)
    forgetAddress(player.film!.film)
    dropTimers(player)
    empty(place)
    player.hasPicture = false
    player.failures++
    if (player.failures < tries) later(player, 500 * player.failures, () => void load(place))
    else Object.assign(player, { hasFailed: true, isWaiting: false })
  }

  function beginAnew(place: number) {
    const player = playerAt(place)
    dropTimers(player)
    Object.assign(player, { failures: 0, hasFailed: false, isWaiting: true })
    void load(place)
  }

  async function play() {
    if (!shown.value || !isAssigned(at())) return
    const player = present.value
    if (isHeld()) return void (player.isWaiting = false)
    await elementAt(at())?.play().catch((error: Error) => {
      // The browser refuses to play sound before the first tap. The user then sees the play button, not a spinner.
      if (error.name === 'NotAllowedError') player.isWaiting = false
    })
  }

  const pause = () => elementAt(at())?.pause()

  let isSoundUnlocked = false
  /** Starts and stops all players on the first tap, since some browsers only allow sound in players that a tap has started. */
  function unlockSound() {
    if (isSoundUnlocked) return
    isSoundUnlocked = true
    for (const element of elements.value ?? []) {
      if (element === elementAt(at())) continue
      void element.play().catch(() => {})
      element.pause()
    }
  }

  function toggle() {
    if (present.value.hasFailed) return beginAnew(at())
    if (present.value.isPlaying) return pause()
    unlockSound()
    void play()
  }

  /** Called when the video has to wait for data. Shows a spinner if it doesn't move on, and restarts the video if it is stuck. */
  function wait(player: Player, element: HTMLVideoElement) {
    const before = element.currentTime
    if (!isLoaded(at())) stopNeighbours()
    dropTimers(player)
    later(player, 240, () => { if (!isMoving(before, element.currentTime)) player.isWaiting = true })
    later(player, 4000, () => {
      if (!player.isWaiting || !isStuck(before, element.currentTime) || performance.now() - shownSince < 6000) return
      element.pause()
      element.currentTime = restartsAt(element.currentTime)
      later(player, 60, () => void play())
    })
  }

  /** Handles the events of all three players. Events of the hidden players only update their loading state. */
  function onEvent({ type, target }: Event) {
    const element = target as HTMLVideoElement
    const place = placeOf(elements.value!.indexOf(element))
    const player = playerAt(place)
    if (type === 'fullscreenchange') element.controls = document.fullscreenElement === element
    if (!isAssigned(place)) return
    if (type === 'error') return fail(place)
    if (type === 'loadeddata') player.hasPicture = true
    if (['progress', 'canplaythrough', 'suspend'].includes(type)) arrange()
    if (player !== present.value) return

    if (type === 'waiting') wait(player, element)
    if (type === 'playing' || (type === 'timeupdate' && !element.paused)) {
      if (player.isWaiting || type === 'playing') dropTimers(player)
      Object.assign(player, { isWaiting: false, hasFailed: false, failures: 0 })
    }
    if (type === 'timeupdate') positions.set(player.film!.id, element.currentTime)
    Object.assign(player, { isPlaying: !element.paused, time: element.currentTime, duration: element.duration || player.film!.seconds })
  }
  const events = [
    'error', 'loadeddata', 'progress', 'canplaythrough', 'suspend', 'waiting', 'playing', 'play', 'pause', 'timeupdate',
    'durationchange', 'seeked', 'fullscreenchange',
  ]
  const listeners = Object.fromEntries(events.map(name => [name, onEvent]))

  const film = computed(() => videos()[at()]?.id)
  watch([film, elements], (_, [before]) => {
    for (const element of elements.value ?? []) if (element !== elementAt(at())) element.pause()
    if (before !== film.value && isAssigned(at())) {
      Object.assign(present.value, { isPlaying: false, isWaiting: true, time: 0 })
      if (present.value.failures) beginAnew(at())
    }
    stopNeighbours()
    void play()
    arrange()
  }, { immediate: true, flush: 'post' })
  watch(() => [videos()[at() - 1]?.id, videos()[at() + 1]?.id], arrange, { flush: 'post' })
  watch(shown, isShown => {
    if (isShown) shownSince = performance.now()
    else pause()
    arrange()
    if (isShown) void play()
  }, { immediate: true, flush: 'post' })
  watch(online, isBack => {
    for (const place of [at(), at() + 1, at() - 1]) if (isBack && playerAt(place).hasFailed) beginAnew(place)
  })
  watch(rate, faster => { for (const element of elements.value ?? []) element.defaultPlaybackRate = element.playbackRate = faster })

  return {
    /** The player of the current video. */
    present,
    listeners,
    /** Returns the index of the video that a player shows. */
    placeOf,
    hasPicture: (place: number) => isAssigned(place) && playerAt(place).hasPicture,
    toggle,
    pause,
    seek(time: number) {
      const element = elementAt(at())
      if (element) element.currentTime = time
    },
    /** Shows the video in full screen, with the browser's own controls. iPhones have a function of their own for it. */
    fillScreen() {
      const element = elementAt(at()) as HTMLVideoElement & { webkitEnterFullscreen?(): void } | undefined
      if (element?.requestFullscreen) void element.requestFullscreen().catch(() => {})
      else element?.webkitEnterFullscreen?.()
    },
  }
}

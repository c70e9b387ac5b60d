import type { address, Note } from '@/platform'

/** A fake browser history. Like a real one, it goes back and forward with a delay: only when the test calls `settle`. */
export function fakeBrowser() {
  let entries: { path: string, note: Note | null }[] = [{ path: '', note: null }]
  let place = 0
  let listener = () => {}
  const moves: number[] = []

  const move = (steps: number) => {
    if (!entries[place + steps]) return
    place += steps
    listener()
  }

  return {
    address: {
      current: () => entries[place]!.path,
      note: () => entries[place]!.note,
      add(path, note) { entries = [...entries.slice(0, ++place), { path, note }] },
      replace(path, note) { entries[place] = { path, note } },
      move: steps => { moves.push(steps) },
      whenReady: run => run(),
      onMove(run) { listener = run },
    } satisfies typeof address,

    /** Carries out the steps back and forward that the app has requested. */
    settle() {
      while (moves.length) move(moves.shift()!)
    },
    /** `move(-1)` goes back, as the user's back button does. `move(1)` goes forward. */
    move,
    follow(path: string) {
      entries = [...entries.slice(0, ++place), { path, note: null }]
      listener()
    },
    start(path = '') {
      entries = [{ path, note: null }]
      place = 0
    },
    /** The addresses after the first entry, up to the current one. */
    trail: () => entries.slice(1, place + 1).map(entry => entry.path),
  }
}

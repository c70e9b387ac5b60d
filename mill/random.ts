/** A generator of random numbers that can be repeated: the same seed always gives the same sequence. */
export class Random {
  private state = 2166136261

  constructor(seed: string) {
    for (let place = 0; place < seed.length; place++) this.state = Math.imul(this.state ^ seed.charCodeAt(place), 16777619)
    this.next()
  }

  /** Returns a number from 0 up to, but not including, 1. */
  next() {
    this.state = (this.state + 0x6d2b79f5) | 0
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }

  /** Returns a whole number from `from` to `to`, both included. */
  whole(from: number, to: number) {
    return from + Math.floor(this.next() * (to - from + 1))
  }

  chance(share: number) {
    return this.next() < share
  }

  pick<T>(list: readonly T[]): T {
    return list[Math.floor(this.next() * list.length)]!
  }
}

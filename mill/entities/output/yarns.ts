import type { Shift } from '../shifts'

interface Yarn {
  name: string
  /** The finer it is, the higher. */
  count: number
  /** Under this its packs are sold. */
  lot: string
  /** The colour of its paper tubes. */
  tube: string
}

const yarns = [
  { name: 'JC 60S 集聚纺', count: 60, tube: '蓝' },
  { name: 'JC 40S 紧密纺', count: 40, tube: '红' },
  { name: 'JC 80S 集聚纺', count: 80, tube: '绿' },
]

/** A mill spins one yarn for some days, then the next: now and then from an evening on. */
const shiftsOfYarn = 17

export function yarnOf({ number }: Shift): Yarn {
  const turn = Math.floor(number / shiftsOfYarn)
  const yarn = yarns[turn % yarns.length]!
  return { ...yarn, lot: `A${turn % 90 + 10}-${String(turn % yarns.length + 1).padStart(2, '0')}` }
}

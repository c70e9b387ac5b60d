/*
 * Chooses the table columns for the machines of a process. `figure` describes a numeric column,
 * and `machineColumns` combines columns that several processes share with those that only one has.
 * The keys name fields of the machines in the reply; the type declares just `machineNum` and
 * leaves the others unknown, so the compiler doesn't notice a misspelt key.
 */
import type { ValueFormat } from '@/core'
import type { Column } from '@/kit'
import { t } from '@/texts'
import type { TendedMachine } from '../model'

/**
 * A unit gets its brackets here, so callers pass 'kg' and the column has '(kg)'. Without a unit
 * the result stays undefined and no empty brackets appear.
 */
const figure = (key: string, title: string, format: number | ValueFormat = {}, unit?: string): Column<TendedMachine> =>
  ({ key, title, unit: unit && `(${unit})`, figure: format })

const percent = { suffix: '%' }

/** The columns for the machines of a process. Each process has figures of its own. */
export function machineColumns(process: string) {
  const minutes = t('home_module.minute')
  const times = t('alarm_module.times')
  const metres = t('grandstand.metres')

  const number: Column<TendedMachine> = { key: 'machineNum', title: t('home_module.machine'), sort: 'machine' }
  // This column and the next read the same field and differ only in their titles. No process below
  // uses both.
  const output = figure('output', t('production_module.output'), {}, 'kg')
  const shiftOutput = figure('output', t('production_module.shiftOutput'), {}, 'kg')
  const efficiency = figure('avgEfficiency', t('efficiency_module.runningEfficiency'), percent)
  const share = figure('machineProportion', t('report_module.platformCoefficient'))
  const outputRank = figure('outputRank', t('grandstand.outputRank'))
  // A change here reaches WP_EndDraw, WP_PreDraw and WP_Winding at once.
  const ranked = [number, shiftOutput, efficiency, share, outputRank]

  // The same key can mean different things here: `speed` has its own title for cards, combers and
  // laps, and combers also have another unit. `Partial` makes the compiler demand a fallback for
  // processes that aren't listed.
  const ofProcess: Partial<Record<string, Column<TendedMachine>[]>> = {
    WP_BP: [
      number,
      figure('operationalRate', t('grandstand.runningRate'), percent),
      figure('avgEfficiency', t('grandstand.workEfficiency'), percent),
      share,
    ],
    WP_Card: [
      number, shiftOutput, efficiency,
      figure('speed', t('grandstand.sliverSpeed'), 2, metres),
      figure('hourlyOutput', t('grandstand.hourlyOutput'), {}, 'kg/h'),
      figure('breakStopCount', t('grandstand.sliverStops'), {}, times),
    ],
    WP_Combing: [
      number, output, efficiency,
      figure('nextChangeConeTime', t('grandstand.nextCan'), {}, minutes),
      figure('nextChangeLapTime', t('grandstand.nextLap'), {}, minutes),
      figure('speed', t('grandstand.nippingSpeed'), {}, t('grandstand.nips')),
    ],
    WP_Lap: [
      number, output, efficiency,
      figure('changeLapTimes', t('grandstand.lapChanges')),
      figure('speed', t('grandstand.speed'), {}, metres),
      figure('stopCount', t('grandstand.stops')),
    ],
    WP_EndDraw: ranked,
    WP_PreDraw: ranked,
    WP_Spinning: [
      number,
      shiftOutput,
      efficiency,
      figure('breakCount', t('grandstand.breaks')),
      outputRank,
      figure('breakCountRank', t('breakRank')),
    ],
    WP_Winding: ranked,
    WP_Roving: [number, shiftOutput, efficiency, figure('stopCount', t('rovingBreak.brokenYarnStop'), {}, times), share, outputRank],
  }
  // A process without an entry, such as 'WP_Package' or an unknown name, still gets its number,
  // output and efficiency.
  return ofProcess[process] ?? [number, output, efficiency]
}

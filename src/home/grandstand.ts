/*
 * Defines the columns for tables of tended machines, with one list for each work process. `figure`
 * makes a column that reads one key of a machine and formats it with `displayValue`. Columns that
 * several processes share are constants, and the others are made in place. A process without an
 * entry gives undefined.
 */
import { displayValue } from '@/core'
import type { Column } from '@/kit'

/** A machine that the user tends, with the figures of its work process. */
export type TendedMachine = { machineNum?: string | number } & Record<string, unknown>

type Format = Parameters<typeof displayValue>[1]

/**
 * The key is a plain string, so the compiler doesn't notice a misspelt one. `format` comes before
 * `unit`, so a column with a unit but no special format passes `{}`.
 */
const figure = (key: string, title: string, format?: Format, unit?: string): Column<TendedMachine> =>
  ({ key, title, unit, format: machine => displayValue(machine[key], format) })

const thousands = { thousandSeparator: true }
const percent = { suffix: '%' }

const number: Column<TendedMachine> = { key: 'machineNum', title: '机台', sort: 'machine' }
/**
 * Combing and lap machines read the same key, but under a title of their own.
 */
const output = figure('output', '班产量', thousands, '(kg)')
const efficiency = figure('avgEfficiency', '运行效率', percent)
const share = figure('machineProportion', '看台系数')
const outputRank = figure('outputRank', '班产排名')
/**
 * Three processes share this one array, so a change to it shows in all of their tables.
 */
const ranked = [number, output, efficiency, share, outputRank]

/** What the tables of tended machines show, by work process. */
export const grandstandColumns: Readonly<Partial<Record<string, Column<TendedMachine>[]>>> = {
  WP_Card: [
    number, output, efficiency,
    figure('speed', '出条速度', 2, '(米/分钟)'), figure('hourlyOutput', '实时产量', thousands, '(kg/h)'), figure('breakStopCount', '班断条停车', {}, '(次)'),
  ],
  WP_Combing: [
    number, figure('output', '产量', thousands, '(kg)'), efficiency,
    figure('nextChangeConeTime', '下一次换筒', {}, '(分钟)'), figure('nextChangeLapTime', '下一次换卷', {}, '(分钟)'), figure('speed', '转速', {}, '(钳次/分钟)'),
  ],
  WP_Lap: [
    number, figure('output', '产量', thousands, '(kg)'), efficiency,
    figure('changeLapTimes', '换卷次数'), figure('speed', '运行速度', {}, '(米/分钟)'), figure('stopCount', '停机次数'),
  ],
  WP_EndDraw: ranked,
  WP_PreDraw: ranked,
  WP_Winding: ranked,
  WP_Spinning: [number, output, efficiency, figure('breakCount', '班断头'), outputRank, figure('breakCountRank', '断头排名')],
  WP_Roving: [number, output, efficiency, figure('stopCount', '断纱停车', {}, '(次)'), share, outputRank],
  WP_BP: [number, figure('operationalRate', '运转率', percent), figure('avgEfficiency', '工作效率', percent), share],
}

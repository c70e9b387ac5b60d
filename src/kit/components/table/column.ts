import { displayValue, formatDateTime, formatWithForeignYear, NO_VALUE, type ValueFormat } from '@/core/formats'
import { wordText } from '@/texts'
import type { SortColumn } from '../../data/sortRows'
import type { Highlight, Tone } from '../tone'

/**
 * A short text in a cell: a coloured state, a small remark, a link, a button that changes something, or a button that
 * opens a form. A tap on a link or button runs the cell's tap.
 */
export interface Badge { text: string, tone?: Tone, look?: 'state' | 'remark' | 'link' | 'button' | 'form' }

export const isButton = ({ look }: Pick<Badge, 'look'>) => look === 'button' || look === 'form'

/** A column of a DataTable. Its functions receive the row of a cell. */
export type Column<Row> = ColumnOptions<Row> & (
  | { key: keyof Row & string }
  // A column whose key isn't a field of the row needs one of these options.
  | { [Name in Shows]: Required<Pick<ColumnOptions<Row>, Name>> }[Shows]
)

type Shows = 'value' | 'format' | 'badge' | 'check'

/** The options that turn a column into check boxes. */
export type TickBoxes<Row> = Pick<ColumnOptions<Row>, 'check' | 'tap' | 'tappable'>

export interface ColumnOptions<Row> extends SortColumn<Row> {
  title: string
  /** Small text below the title. */
  unit?: string
  /**
   * The format of a number: the count of decimals, or the options of `displayValue`. Needed for numbers that the back
   * end sends as texts.
   */
  figure?: number | ValueFormat
  /** The format of a time: true for "06-18 10:41", or a format of `formatDateTime`. */
  time?: boolean | string
  /** Writes the text of the cell, if `figure` and `time` can't. `place` is the number of the row as shown, from 1. */
  format?: (row: Row, place: number) => string
  tone?: (row: Row) => Highlight | undefined | false
  /** Whether the tone "alarm" also marks the row at its edge. Default: it does. */
  marksRow?: (row: Row) => boolean
  /** Badges below the text of the cell. They stand alone unless `value`, `figure`, `time` or `format` tells the text. */
  badge?: (row: Row) => Badge | readonly Badge[] | undefined | false
  /** Whether the row's check box is ticked; undefined for rows without a check box. */
  check?: (row: Row) => boolean | undefined
  /**
   * Called for a tap on the cell, which then doesn't open the row. A cell for which `tappable` returns false still
   * opens the row.
   */
  tap?: (row: Row) => void
  tappable?: (row: Row) => boolean
  /** Aligns the texts at their start, as sentences. By default this depends on the texts. */
  prose?: boolean
  /** The width in Chinese characters. By default it depends on the texts. */
  width?: number
  /** Puts the cell below the previous cell if the table would be wider than the screen. */
  joins?: boolean
  /** Keeps the last column in view in a table that is wider than the screen, for columns that users tap. */
  stays?: boolean
  /** Whether the column is shown. A function receives all rows of the table, and the labels of the page's chosen tabs. */
  show?: boolean | ((rows: readonly Row[], tabs: string) => boolean)
}

/** Removes the brackets around a unit. A unit in a line of its own needs none. */
export const bareUnit = (unit: string) => unit.replace(/^\s*[(（](.*)[)）]$/, '$1')

/** Splits a title that ends with its unit in brackets, such as "产量(kg)". */
export function headOf<Row>({ title: sent, unit }: ColumnOptions<Row>): Pick<ColumnOptions<Row>, 'title' | 'unit'> {
  const title = wordText(sent)
  if (unit) return { title, unit: bareUnit(unit) }
  const [, name, inBrackets] = /^(.*[^\s(（])\s*[(（]([^()（）]+)[)）]$/.exec(title) ?? []
  return name ? { title: name, unit: inBrackets } : { title, unit }
}

export const badgesOf = <Row>({ badge }: ColumnOptions<Row>, row: Row): readonly Badge[] => [badge?.(row) || []].flat()

/** The text of a cell. A missing value gives two dashes, or nothing in a column with badges. */
export function cellText<Row>({ key, value, figure, time, format, badge }: ColumnOptions<Row>, row: Row, place: number): string {
  if (format) return wordText(format(row, place))
  if (badge && !value && figure === undefined && !time) return ''
  const shown = value ? value(row) : (row as Record<string, string | number | null | undefined>)[key]
  if (figure !== undefined) return displayValue(shown, figure)
  if (time === true) return formatWithForeignYear(shown, 'MM-dd HH:mm')
  if (time) return formatDateTime(shown, time)
  if (typeof shown === 'number') return displayValue(shown)
  if (shown != null && shown !== '') return wordText(String(shown))
  return badge ? '' : NO_VALUE
}

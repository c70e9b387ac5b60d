import { displayValue, formatDateTime, NO_VALUE, type ValueFormat } from '@/core/formats'
import { wordText } from '@/texts'
import type { SortColumn } from '../../data/sortRows'
import type { Tone } from '../tone'

/** A few words in a cell: a state in its colour, a remark in plain small letters, or the button for what a tap on the cell does. */
export interface Badge { text: string, tone?: Tone, look?: 'state' | 'remark' | 'button' }

/** One column of a DataTable. Everything it says of a cell, it says of the cell's row. */
export type Column<Row> = ColumnOptions<Row> & (
  | { key: keyof Row & string }
  // a column that shows no field says itself what it shows
  | { [Name in Shows]: Required<Pick<ColumnOptions<Row>, Name>> }[Shows]
)

type Shows = 'value' | 'format' | 'badge' | 'check'

/** Turns a column into one of check boxes. */
export type TickBoxes<Row> = Pick<ColumnOptions<Row>, 'check' | 'tap' | 'tappable'>

export interface ColumnOptions<Row> extends SortColumn<Row> {
  title: string
  /** Stands small under the title. */
  unit?: string
  /** Figures: with so many decimals, or in another format of `displayValue`. */
  figure?: number | ValueFormat
  /** Times: "06-18 10:41", or in a format of `formatDateTime`. */
  time?: boolean | string
  /** Whatever else it says; `place` counts the rows in the order shown, from 1. */
  format?: (row: Row, place: number) => string
  tone?: (row: Row) => Tone | undefined | false
  badge?: (row: Row) => Badge | readonly Badge[] | undefined | false
  /** A check box, ticked or not; none where it is undefined. */
  check?: (row: Row) => boolean | undefined
  /** What a tap on the cell does instead of opening the row, where `tappable` allows it. */
  tap?: (row: Row) => void
  tappable?: (row: Row) => boolean
  /** Whole sentences, set from the start; else the texts decide. */
  prose?: boolean
  /** Room for so many Chinese characters; else the texts decide. */
  width?: number
  /** Shares a column with the one before it, in a line below, where the table would be wider than the screen. */
  joins?: boolean
  /** In view at the end also where the table is wider than the screen: what people come to tap. */
  stays?: boolean
  /** Hides the column where false; a function decides by all rows of the table. */
  show?: boolean | ((rows: readonly Row[]) => boolean)
}

/** A unit in brackets at the end of a title stands below it too. */
export function headOf<Row>({ title, unit }: ColumnOptions<Row>): Pick<ColumnOptions<Row>, 'title' | 'unit'> {
  const [, name, inBrackets] = /^(.*[^\s(（])\s*([(（][^()（）]+[)）])$/.exec(title) ?? []
  return unit || !name ? { title, unit } : { title: name, unit: inBrackets }
}

export const badgesOf = <Row>({ badge }: ColumnOptions<Row>, row: Row): readonly Badge[] => [badge?.(row) || []].flat()

/** The text of a cell: two dashes where the value is missing, none where the column shows only badges. */
export function cellText<Row>({ key, value, figure, time, format, badge }: ColumnOptions<Row>, row: Row, place: number): string {
  if (format) return wordText(format(row, place))
  const shown = value ? value(row) : (row as Record<string, string | number | null | undefined>)[key]
  if (figure !== undefined) return displayValue(shown, figure)
  if (time) return formatDateTime(shown, time === true ? 'MM-dd HH:mm' : time)
  return shown == null || shown === '' ? (badge ? '' : NO_VALUE) : wordText(String(shown))
}

import dayjs from 'dayjs'
import { timeText } from '../data/calendar'

/** The first and last time that can be chosen, as "2025-06-18 22:05:30". */
type Bounds = readonly [first: string, last: string]

/** Returns the range of times that can be chosen. If `last` is a date without a time, its whole day is included. */
export function boundsOf(first: Date | string, last: Date | string): Bounds {
  const end = dayjs(last)
  return [timeText(dayjs(first).toDate()), timeText((typeof last === 'string' && last.length <= 10 ? end.endOf('day') : end).toDate())]
}

/** Whether a time lies within the bounds. `text` may also be only the beginning of a time, such as "2025-06-18 22". */
export const isWithin = (text: string, [first, last]: Bounds) => text >= first.slice(0, text.length) && text <= last.slice(0, text.length)

export const nearest = (text: string, bounds: Bounds) =>
  isWithin(text, bounds) ? text : (text < bounds[0] ? bounds[0] : bounds[1]).slice(0, text.length)

interface Wheel {
  options: { text: string, value: string }[]
  /** The part of the time that this wheel shows. The parts of all wheels, joined, are the whole time. */
  chosen: string
}

/**
 * The most hours that fit into one wheel together with their days, such as from 09:30 to 09:30 of the next day. A
 * longer range has a wheel of its own for the days.
 */
const mostHoursInRow = 25

/** Returns the wheels to choose a time such as "2025-06-18 22:05", each with its options within the bounds. */
export function wheelsOf(moment: string, bounds: Bounds): Wheel[] {
  const days = daysIn(bounds)
  const after = (start: string, amount: number) =>
    Array.from({ length: amount }, (_, digits) => start + String(digits).padStart(2, '0')).filter(text => isWithin(text, bounds))
  const hours = days.length > 2 ? [] : days.flatMap(day => after(`${day} `, 24))
  const inRow = hours.length > 0 && hours.length <= mostHoursInRow

  const wheel = (from: number, to: number, texts: string[]): Wheel => ({
    options: texts.map(text => ({ text: text.slice(to === 10 ? 5 : to - 2), value: text.slice(from, to) })),
    chosen: moment.slice(from, to),
  })
  const wheels = inRow ? [wheel(0, 13, hours)] : [wheel(0, 10, days), wheel(10, 13, after(moment.slice(0, 11), 24))]
  for (let end = 16; end <= moment.length; end += 3) wheels.push(wheel(end - 3, end, after(moment.slice(0, end - 2), 60)))
  return wheels
}

/** Returns the days of a range. Empty if a bound isn't a time. */
function daysIn([first, last]: Bounds) {
  const days: string[] = []
  if (!dayjs(first).isValid() || !dayjs(last).isValid()) return days
  for (let day = dayjs(first).startOf('day'); timeText(day.toDate()) <= last; day = day.add(1, 'day')) days.push(day.format('YYYY-MM-DD'))
  return days
}

import { isoDate } from '../data/calendar'

/** A day in the calendar of a month. Days of neighbouring months fill the first and last week. */
interface GridDay { date: string, day: number, inMonth: boolean }

/** Returns the days of a month ("YYYY-MM") in full weeks from Monday to Sunday. */
export function buildMonthGrid(month: string): GridDay[] {
  const [year, number] = month.split('-').map(Number) as [number, number]
  const before = (new Date(year, number - 1, 1).getDay() + 6) % 7
  const days = new Date(year, number, 0).getDate()
  return Array.from({ length: Math.ceil((before + days) / 7) * 7 }, (_, place) => {
    const date = new Date(year, number - 1, place - before + 1)
    return { date: isoDate(date), day: date.getDate(), inMonth: date.getMonth() === number - 1 }
  })
}

/** The week of a day, from Monday to Sunday. */
export function weekOf(date: string): string[] {
  const days = buildMonthGrid(date.slice(0, 7)).map(day => day.date)
  const place = days.indexOf(date)
  return days.slice(place - place % 7, place - place % 7 + 7)
}

import { dayText } from '../data/calendar'

/** A day in the grid of a month; the weeks at its ends are filled with days of the months around. */
interface GridDay { date: string, day: number, inMonth: boolean }

/** The weeks of a month ("YYYY-MM"), from Monday to Sunday. */
export function buildMonthGrid(month: string): GridDay[] {
  const [year, number] = month.split('-').map(Number) as [number, number]
  const before = (new Date(year, number - 1, 1).getDay() + 6) % 7
  const days = new Date(year, number, 0).getDate()
  return Array.from({ length: Math.ceil((before + days) / 7) * 7 }, (_, place) => {
    const date = new Date(year, number - 1, place - before + 1)
    return { date: dayText(date), day: date.getDate(), inMonth: date.getMonth() === number - 1 }
  })
}

/** The seven days, from Monday on, among which a day stands. */
export function weekOf(date: string): string[] {
  const days = buildMonthGrid(date.slice(0, 7)).map(day => day.date)
  const place = days.indexOf(date)
  return days.slice(place - place % 7, place - place % 7 + 7)
}

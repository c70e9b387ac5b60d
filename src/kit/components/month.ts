/** A day in the grid of a month; the weeks at its ends are filled with days of the months around. */
export interface GridDay { date: string, day: number, inMonth: boolean }

/** The weeks of a month ("YYYY-MM"), from Monday to Sunday. */
export function buildMonthGrid(month: string): GridDay[] {
  const [year, number] = month.split('-').map(Number) as [number, number]
  const before = (new Date(year, number - 1, 1).getDay() + 6) % 7
  const days = new Date(year, number, 0).getDate()
  return Array.from({ length: Math.ceil((before + days) / 7) * 7 }, (_, place) => {
    const date = new Date(year, number - 1, place - before + 1)
    return { date: textOf(date), day: date.getDate(), inMonth: date.getMonth() === number - 1 }
  })
}

const two = (number: number) => String(number).padStart(2, '0')
const textOf = (date: Date) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`

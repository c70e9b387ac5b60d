import { number, record, sumOf, textOrEmpty, type Read } from '@/core'
import { nameOfProcess } from '@/kit'

/** The work processes in the order in which leaders see them, from the yarn back to the cotton. */
export const processes = [
  'WP_Winding', 'WP_Spinning', 'WP_Roving', 'WP_EndDraw', 'WP_Combing', 'WP_Lap', 'WP_PreDraw', 'WP_Card', 'WP_Package',
] as const

/** Returns the name of a work process, such as "细纱", or an empty text if the code is unknown. */
export const processName = (code: string | null | undefined) => nameOfProcess({ code: code ?? '', label: '' })

/** The output of a work process, in kilograms. */
export const readProcessOutput = record({
  processName: textOrEmpty,
  output: number,
})
export type ProcessOutput = Read<typeof readProcessOutput>

const notInEveryMill: readonly string[] = ['WP_Combing', 'WP_Lap']

/** Returns the codes of a mill's work processes. Some mills have no combing and no lap forming, and so no output of these. */
export const processesOf = (outputs: readonly ProcessOutput[]) =>
  processes.filter(code => !notInEveryMill.includes(code) || outputs.some(({ processName }) => processName === code))

/**
 * The output and the efficiency of a day, month or shift. If several kinds of yarn were spun, each kind has a point
 * of its own.
 */
export interface OutputPoint {
  at: string
  output?: number | null
  /** In per cent. */
  efficiency?: number | null
}

const kgOf = (points: readonly OutputPoint[]) => sumOf(points, point => point.output)

/** Joins the points with the same `at`: adds their outputs, and averages their efficiencies weighted by output. */
export const addUp = (points: readonly OutputPoint[]) => [...new Set(points.map(({ at }) => at))].map(at => {
  const withOutput = points.filter(point => point.at === at && point.output != null)
  const measured = withOutput.filter(({ efficiency }) => efficiency != null)
  const weighed = sumOf(measured, ({ output, efficiency }) => output! * efficiency!)
  return { at, output: withOutput.length ? kgOf(withOutput) : null, efficiency: kgOf(measured) ? weighed / kgOf(measured) : null }
})

export type Amount = 'whiteOutput' | 'nightOutput' | 'finprodInNum' | 'dayOutput'
type OfKind = { workDate: string, productName?: string } & Partial<Record<Amount, number | null>>

/** Joins the rows of a day, one for each kind of yarn, into one row with their sums. */
export function joinKinds<Row extends OfKind>(rows: readonly Row[]) {
  return [...new Set(rows.map(({ workDate }) => workDate))].map(workDate => {
    const kinds = rows.filter(row => row.workDate === workDate)
    const total = (key: Amount) => kinds.some(kind => kind[key] != null) ? sumOf(kinds, kind => kind[key]) : undefined
    return {
      workDate,
      kinds,
      whiteOutput: total('whiteOutput'),
      nightOutput: total('nightOutput'),
      finprodInNum: total('finprodInNum'),
      dayOutput: total('dayOutput'),
    }
  })
}

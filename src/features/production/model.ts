/** The processes that leaders read, from the yarn back to the cotton. */
const processes = ['WP_Winding', 'WP_Spinning', 'WP_Roving', 'WP_EndDraw', 'WP_Combing', 'WP_Lap', 'WP_PreDraw', 'WP_Card', 'WP_Package'] as const

/** What a work process has turned out, in kilograms. */
export interface ProcessOutput {
  processName: string
  output?: number | null
}

const notInEveryMill: readonly string[] = ['WP_Combing', 'WP_Lap']

/** Those that a mill has, going by its outputs. */
export const processesOf = (outputs: readonly ProcessOutput[]) =>
  processes.filter(code => !notInEveryMill.includes(code) || outputs.some(({ processName }) => processName === code))

/** Output and efficiency of a day, month or shift; several kinds of yarn have one each. */
export interface OutputPoint {
  at: string
  output?: number | null
  /** In percent. */
  efficiency?: number | null
}

/** One for each `at`: outputs add up, and an efficiency counts as much as was turned out with it. */
export function addUp(points: readonly OutputPoint[]): OutputPoint[] {
  return [...new Set(points.map(({ at }) => at))].map(at => {
    const told = points.filter(point => point.at === at && point.output != null)
    const kgOf = (some: readonly OutputPoint[]) => some.reduce((sum, { output }) => sum + output!, 0)
    const measured = told.filter(({ efficiency }) => efficiency != null)
    const weighed = measured.reduce((sum, { output, efficiency }) => sum + output! * efficiency!, 0)
    return { at, output: told.length ? kgOf(told) : null, efficiency: kgOf(measured) ? weighed / kgOf(measured) : null }
  })
}

import { listText } from '@/texts'

type Code = string | number | null | undefined

/** Compares machine numbers as people sort them: 2 before 10, "2A" before "2B", numbers before names, missing ones last. */
export function compareMachineCode(a: Code, b: Code): number {
  const [left, right] = [String(a ?? '').trim(), String(b ?? '').trim()]
  if (left === right) return 0
  if (!left || !right) return left ? -1 : 1

  const [lefts, rights] = [partsOf(left), partsOf(right)]
  for (let place = 0; place < Math.min(lefts.length, rights.length); place++) {
    const difference = compareParts(lefts[place]!, rights[place]!)
    if (difference) return difference
  }
  return lefts.length - rights.length || left.length - right.length || (left < right ? -1 : 1)
}

/** Splits "12A" into 12 and "A". Cached, since long tables compare the same few codes thousands of times. */
function partsOf(code: string) {
  const parts = known.get(code) ?? (code.match(/\d+|\D+/g) ?? []).map(part => (/\d/.test(part) ? Number(part) : part))
  known.set(code, parts)
  return parts
}

type Part = string | number
const known = new Map<string, Part[]>()

function compareParts(a: Part, b: Part): number {
  if (typeof a === 'number') return typeof b === 'number' ? a - b : -1
  if (typeof b === 'number') return 1
  for (let place = 0; place < Math.min(a.length, b.length); place++) {
    const difference = rankOf(a[place]!) - rankOf(b[place]!)
    if (difference) return difference
  }
  return a.length - b.length
}

const letters = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz_-'

function rankOf(letter: string) {
  const place = letters.indexOf(letter)
  return place < 0 ? letters.length + letter.charCodeAt(0) : place
}

interface Machine {
  machineNo?: string | null
  machineName?: string | null
  workProcedureName?: string | null
}

/**
 * The label of a machine: its number. Units of the blowing room (清花) and bale pluckers (抓棉) can share a number;
 * theirs ends with the letter in their name, such as "3A". `processName` may also be the code of the process. Without a
 * process, each Latin letter behind 号 belongs to the number.
 */
export function getDisplayMachineLabel(machine: Machine, processName = machine.workProcedureName): string {
  const [number, name] = [machine.machineNo, machine.machineName].map(text => String(text ?? '').trim()) as [string, string]
  if (!number) return name
  const letter = name.split('号')[1]?.trim()[0] ?? ''
  const isOfNumber = processName ? /清花|抓棉|^WP_B[LP]$/.test(processName) : /[A-Z]/i.test(letter)
  return isOfNumber && !number.endsWith(letter) ? number + letter : number
}

type Codes = readonly Code[] | string | null | undefined

const listOf = (codes: Codes) => (typeof codes === 'string' ? codes.split(/[,，،、;；]/) : codes ?? [])
  .map(code => String(code ?? '').trim()).filter(Boolean)

/**
 * Lists machine numbers in order, with neighbours as a range: "1–8、12". Machines with different notes in brackets,
 * such as a person's share, don't share a range: "1–40 (1)、41 (0.5)". A place before the numbers is written once:
 * "末并 1–3、7、精梳 2". Returns an empty text without machines.
 */
export function formatMachineNumbers(codes: Codes): string {
  const machines = [...new Set(listOf(codes))].sort(compareMachineCode).map(code => {
    const [, place = '', name, note = ''] = /^(\D+\s)?(.*?)\s*(\([^()]*\))?$/.exec(code)!
    return { place, name: name!, note, number: /^\d+$/.test(name!) ? Number(name) : NaN }
  })

  const runs: (typeof machines)[] = []
  for (const machine of machines) {
    const last = runs.at(-1)?.at(-1)
    if (last && last.number + 1 === machine.number && last.note === machine.note && last.place === machine.place) runs.at(-1)!.push(machine)
    else runs.push([machine])
  }
  return listText(runs.flatMap((run, at) => {
    const [first, last] = [run[0]!, run.at(-1)!]
    const written = run.length > 2 ? [`${first.name}–${last.name}`] : run.map(({ name }) => name)
    if (first.place !== (runs[at - 1]?.[0]!.place ?? '')) written[0] = first.place + written[0]
    return written.map(text => first.note ? `${text} ${first.note}` : text)
  }))
}

/**
 * Lists the machines that a person tends: "1–7、15、1–6". They can belong to several processes, which back ends don't
 * tell here, so a repeated number is another machine.
 */
export function formatTendedMachines(codes: Codes): string {
  const processes: string[][] = []
  for (const code of listOf(codes)) {
    const process = processes.find(known => !known.includes(code))
    if (process) process.push(code)
    else processes.push([code])
  }
  return listText(processes.map(process => formatMachineNumbers(process)))
}

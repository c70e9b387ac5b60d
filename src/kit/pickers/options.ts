import { getDisplayMachineLabel, type Id } from '@/core'

export interface MachineOption {
  /** Identifies the option within its list. */
  value: string
  label: string
  /** Additional texts to search. */
  keywords?: readonly string[]
  /** Shows the option, but doesn't let the user pick it. */
  disabled?: boolean
}

type Text = string | number | null | undefined

interface Accessors<Item> {
  getValue: (item: Item) => Text
  getLabel: (item: Item) => Text
  getKeywords?: (item: Item) => readonly Text[]
}

/** Converts items to options for the machine picker. Leaves out items without a value or label. */
export const toMachinePickerOptions = <Item>(
  items: readonly Item[],
  { getValue, getLabel, getKeywords }: Accessors<Item>,
): MachineOption[] =>
  items
    .map(item => ({
      value: textOf(getValue(item)),
      label: textOf(getLabel(item)),
      keywords: getKeywords?.(item).map(textOf).filter(Boolean),
    }))
    .filter(({ value, label }) => value && label)

/** A machine in the list of its process. Some back ends leave out its id, or also its code. */
interface ProcessMachine {
  machineId?: Id
  machineCode?: string
  machineNo?: string
  machineName?: string
}

/** Returns a value that identifies a machine in the list of its process. Bale pluckers share numbers, but not labels. */
export const machineKey = (machine: ProcessMachine, process?: string) =>
  String(machine.machineId || machine.machineCode || getDisplayMachineLabel(machine, process))

/** Converts the machines of a process to options. Their values are their `machineKey`s. */
export const toProcessMachineOptions = (machines: readonly ProcessMachine[], process?: string) => toMachinePickerOptions(machines, {
  getValue: machine => machineKey(machine, process),
  getLabel: machine => getDisplayMachineLabel(machine, process),
})

export const toSimplePickerOptions = (values: readonly Text[]): MachineOption[] =>
  values.map(textOf).filter(Boolean).map(value => ({ value, label: value }))

const textOf = (text: Text) => String(text ?? '').trim()

const textsOf = ({ label, keywords = [] }: MachineOption) => [label, ...keywords].map(text => text.toLowerCase())

/** Finds options by a part of their label or keywords. */
export function findOptions(options: readonly MachineOption[], keyword: string): readonly MachineOption[] {
  const wanted = keyword.trim().toLowerCase()
  return wanted ? options.filter(option => textsOf(option).some(text => text.includes(wanted))) : options
}

/** Finds the machine with exactly the typed number, unless several machines have it. */
export function findExactly(options: readonly MachineOption[], typed: string): MachineOption | undefined {
  const number = typed.trim().toLowerCase()
  const [option, ...others] = number ? options.filter(option => textsOf(option).includes(number)) : []
  return others.length ? undefined : option
}

/**
 * Finds the machine whose whole number was typed. Finds none if the text may be the beginning of another number, as 11
 * is of 115.
 */
export function findByNumber(options: readonly MachineOption[], typed: string): MachineOption | undefined {
  const number = typed.trim().toLowerCase()
  const mayGoOn = options.filter(option => textsOf(option).some(text => text.startsWith(number))).length > 1
  return mayGoOn ? undefined : findExactly(options, typed)
}

/** Returns the picked values after a tap, in the order of the taps. With `clears`, a second tap on a single pick removes it. */
export function afterTap(picked: readonly string[], value: string, multiple = false, clears = false): string[] {
  if (!multiple) return clears && picked.includes(value) ? [] : [value]
  return picked.includes(value) ? picked.filter(other => other !== value) : [...picked, value]
}

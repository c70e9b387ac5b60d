/** What the machine picker offers. */
export interface MachineOption {
  /** Tells it from the others of its list. */
  value: string
  label: string
  /** Further texts that a search finds it by. */
  keywords?: readonly string[]
  /** It is shown, but can't be picked. */
  disabled?: boolean
}

type Text = string | number | null | undefined

interface Accessors<Item> {
  getValue: (item: Item) => Text
  getLabel: (item: Item) => Text
  getKeywords?: (item: Item) => readonly Text[]
  getDisabled?: (item: Item) => boolean
}

/** What has no value or no label can't be picked, and is left out. */
export const toMachinePickerOptions = <Item>(
  items: readonly Item[],
  { getValue, getLabel, getKeywords, getDisabled }: Accessors<Item>,
): MachineOption[] =>
  items
    .map(item => ({
      value: textOf(getValue(item)),
      label: textOf(getLabel(item)),
      keywords: getKeywords?.(item).map(textOf).filter(Boolean),
      disabled: getDisabled?.(item),
    }))
    .filter(({ value, label }) => value && label)

export const toSimplePickerOptions = (values: readonly Text[]): MachineOption[] =>
  values.map(textOf).filter(Boolean).map(value => ({ value, label: value }))

const textOf = (text: Text) => String(text ?? '').trim()

/** By a part of its label or of one of its keywords. */
export function findOptions(options: readonly MachineOption[], keyword: string): readonly MachineOption[] {
  const wanted = keyword.trim().toLowerCase()
  if (!wanted) return options
  return options.filter(({ label, keywords = [] }) => [label, ...keywords].some(text => text.toLowerCase().includes(wanted)))
}

/** The picked values, in the order of the taps, after a tap on one of them. */
export function afterTap(picked: readonly string[], value: string, multiple = false): string[] {
  if (!multiple) return [value]
  return picked.includes(value) ? picked.filter(other => other !== value) : [...picked, value]
}

/**
 * For each Chinese character from 一 on, the first letter of its common reading in Pinyin; # where it has none.
 * Made with pinyin-pro (MIT licence). The characters 曾单仇秘冼解区朴查乐覃繁种燕翟薄佴谌 are read as in family names.
 */
import table from './initials.txt?raw'

const first = 0x4e00

/** Under which letter a name is looked up that begins with this character. */
export const initialOf = (character: string) =>
  /^[a-z]/i.test(character) ? character[0]!.toUpperCase() : table[character.charCodeAt(0) - first] ?? '#'

export const initialsOf = (name: string) => [...name].map(initialOf).join('')

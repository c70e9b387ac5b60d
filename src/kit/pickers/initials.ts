/**
 * `table` holds the first letter of the usual Pinyin reading for each Chinese character from 一 on, or # if there is
 * none. Generated with pinyin-pro (MIT licence). The characters 曾单仇秘冼解区朴查乐覃繁种燕翟薄佴谌 are read as in family names.
 */
import table from './initials.txt?raw'

const first = 0x4e00

/** The index letter for names that begin with this character. */
export const initialOf = (character: string) =>
  /^[a-z]/i.test(character) ? character[0]!.toUpperCase() : table[character.charCodeAt(0) - first] ?? '#'

export const initialsOf = (name: string) => [...name].map(initialOf).join('')

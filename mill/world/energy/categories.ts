import { refuse } from '../../endpoints'
import { hundredths, sum } from '../../figures'
import { range } from '../../lists'
import type { World } from '../../world'
import { byDay, workDuring, type Day } from '../output/days'
import { begunAmong, workingMachines } from '../output/work'
import type { Factory } from '../people/factories'
import { shiftsOfDay, type Shift } from '../shifts/shifts'

/** A category of machines whose use of power is added up. */
export interface Category {
  /** The number by which requests name the category. */
  number: number
  /** Names of the response fields for the category's power, in the response for a month and in the one for a shift. */
  fields: { month: string, shift: string }
  name: string
  processes: string[]
}

const category = (number: number, name: string, month: string, shift: string, ...processes: string[]): Category =>
  ({ number, name, fields: { month, shift }, processes })

export const categories: Category[] = [
  category(1, '络筒', 'wpWindingCount', 'wpWinding', 'WP_Winding'),
  category(2, '细纱', 'wpSpinningCount', 'wpSpinning', 'WP_Spinning'),
  category(3, '粗纱', 'wpRovingCount', 'wpRoving', 'WP_Roving'),
  category(4, '末并', 'wpEndDrawCount', 'wpEndDraw', 'WP_EndDraw'),
  category(5, '预并', 'wpPreDrawCount', 'wpPreDraw', 'WP_PreDraw'),
  category(6, '梳棉', 'wpCardCount', 'wpCard', 'WP_Card'),
  category(7, '清花', 'wpBlCount', 'wpBl', 'WP_BL'),
  category(8, '尾纱', 'wpTailCount', 'wpTail', 'WP_TailYarn'),
  category(9, '空调', 'wpAirCount', 'wpAir', 'WP_AirConditioner'),
  category(10, '空压', 'wpCompressorCount', 'wpCompress', 'WP_Compressor'),
  category(0, '打包', 'wpPackage', 'wpPackage', 'WP_Package'),
  category(11, '其他', 'wpOtherCount', 'wpOther', 'WP_BP', 'WP_Lap', 'WP_Combing', 'WP_Auxiliary', 'WP_TopRoller'),
]

export const categoryOf = (number: string | undefined) => categories.find(category => String(category.number) === number)

/** Kilowatt hours that a category of machines used in some shifts. */
export const powerIn = (world: World, factory: Factory, { processes }: Pick<Category, 'processes'>, shifts: readonly Shift[]) =>
  hundredths(sum(processes, code => workDuring(world, factory, code, shifts).kWh))

export const powerOfAll = (world: World, factory: Factory, shifts: readonly Shift[]) =>
  hundredths(sum(categories, category => powerIn(world, factory, category, shifts)))

/** Divides the kilowatt hours used in some shifts by the tons of yarn spun in them. Null if no yarn was spun. */
export function perTonOfYarn(world: World, factory: Factory, kWh: number, shifts: readonly Shift[]) {
  const { kg } = workDuring(world, factory, 'WP_Spinning', shifts)
  return kg ? hundredths(kWh / kg * 1000) : null
}

export const machinesOf = (world: World, factory: Factory, { processes }: Pick<Category, 'processes'>) =>
  processes.flatMap(code => workingMachines(world, factory, code))

/** The days from `from` to `to` that have begun, oldest first, each with its shifts. Refuses spans of more than `most` days. */
export function daysBetween(world: World, from: string | undefined, to: string | undefined, most: number): Day[] {
  const shifts = range(shiftsOfDay(from ?? '')[0]!, shiftsOfDay(to ?? '')[1]!)
  if (shifts.length > most * 2) refuse('时间范围过长')
  return byDay(begunAmong(world, shifts)).reverse()
}

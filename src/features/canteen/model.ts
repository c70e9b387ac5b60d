import { dateOnly, flag, listOf, orElse, record, text, textOrEmpty, type Read } from '@/core'
import { asSent } from '@/texts'

/** Kinds of food in menus: 2 Uyghur, 1 Chinese. */
export type Food = '2' | '1'

/** A menu for one week and one kind of food. */
export const readMenuWeek = record({ id: textOrEmpty, type: textOrEmpty, statDate: orElse(dateOnly, ''), endDate: orElse(dateOnly, '') })
export type MenuWeek = Read<typeof readMenuWeek>

/** The dishes of one kind at one meal, one for each weekday. */
const readDishRow = record({ mealType: text, dishType: text, mon: text, tue: text, wed: text, thu: text, fri: text, sat: text, sun: text })
type DishRow = Read<typeof readDishRow>

export const readMenu = record({
  canteenMenu: record({ weekNewDish: text, weekCarePlan: text, lastWeekPopular: text }),
  canteenDistList: listOf(readDishRow),
})

const weekdays = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const

/** The meals of a day in their order. The keys are the names that the back end uses. */
export const mealTexts = asSent({
  早餐: 'menu_time_module.breakfast', 中餐: 'menu_time_module.lunch', 晚餐: 'menu_time_module.dinner', 夜宵: 'menu_time_module.nightSnack',
} as const)
type MealName = keyof typeof mealTexts
export const mealNames = Object.keys(mealTexts) as MealName[]

export const readRestaurant = record({
  restaurantName: text,
  isMain: flag,
  mealTypeDes: listOf(record({ mealTypeName: text, startTime: text, endTime: text })),
})
export type Restaurant = Read<typeof readRestaurant> & { food: Food }

/** Returns the restaurant that serves a kind of food: the main one if there are several. */
export const restaurantFor = (food: Food, restaurants: readonly Restaurant[]) => {
  const own = restaurants.filter(restaurant => restaurant.food === food)
  return own.find(({ isMain }) => isMain) ?? own[0] ?? restaurants[0]
}

/** Returns the opening hours for a meal, such as "08:00-10:00". */
export function servedAt(meal: string, restaurant: Restaurant | undefined) {
  const time = restaurant?.mealTypeDes?.find(({ mealTypeName }) => mealTypeName === meal)
  return time?.startTime && time.endTime && `${time.startTime.slice(0, 5)}-${time.endTime.slice(0, 5)}`
}

interface Meal { name: MealName, dishes: { kind: string, names: string[] }[] }

/** Returns the meals of a day with their dishes. `day` is 0 for Monday. */
export function mealsOn(day: number, rows: readonly DishRow[] = []): Meal[] {
  return mealNames.map(name => {
    const dishes = new Map<string, string[]>()
    for (const row of rows) {
      const meal = row.mealType === '午餐' ? asSent('中餐') : row.mealType
      const dish = row[weekdays[day]!]
      if (meal !== name || !dish || dish === '暂无') continue
      dishes.set(row.dishType ?? '', [...dishes.get(row.dishType ?? '') ?? [], dish])
    }
    return { name, dishes: [...dishes].map(([kind, names]) => ({ kind, names })) }
  }).filter(({ dishes }) => dishes.length)
}

import { asSent } from '@/texts'

type Text = string | null

/** As menus number them: 2 Uyghur food, 1 Chinese. */
export type Food = '2' | '1'

/** The menu of one week and kind of food. */
export interface MenuWeek { id: string | number, type: number | string, statDate: string, endDate: string }

/** The dishes of one class at one meal, by the days of the week. */
type DishRow = { mealType?: Text, dishType?: Text } & Partial<Record<typeof weekdays[number], Text>>

export interface Menu {
  canteenMenu?: { weekNewDish?: Text, weekCarePlan?: Text, lastWeekPopular?: Text } | null
  canteenDistList?: readonly DishRow[] | null
}

const weekdays = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun'] as const

/** The meals of a day in their order, as the back end names them, and as the user reads them. */
export const mealTexts = asSent({
  早餐: 'menu_time_module.breakfast', 中餐: 'menu_time_module.lunch', 晚餐: 'menu_time_module.dinner', 夜宵: 'menu_time_module.nightSnack',
} as const)
type MealName = keyof typeof mealTexts
export const mealNames = Object.keys(mealTexts) as MealName[]

interface MealTime { mealTypeName?: Text, startTime?: Text, endTime?: Text }

export interface Restaurant {
  restaurantName?: Text
  food: Food
  isMain?: string | number | null
  mealTypeDes?: readonly MealTime[] | null
}

/** Where a kind of food is served: in its main restaurant, if there is one. */
export const restaurantFor = (food: Food, restaurants: readonly Restaurant[]) => {
  const own = restaurants.filter(restaurant => restaurant.food === food)
  return own.find(({ isMain }) => String(isMain) === '1') ?? own[0] ?? restaurants[0]
}

/** "08:00-10:00" */
export function servedAt(meal: string, restaurant: Restaurant | undefined) {
  const time = restaurant?.mealTypeDes?.find(({ mealTypeName }) => mealTypeName === meal)
  return time && `${time.startTime?.slice(0, 5)}-${time.endTime?.slice(0, 5)}`
}

interface Meal { name: MealName, dishes: { kind: string, names: string[] }[] }

/** What there is on a day, Monday being 0: meal by meal, and by classes of dishes. */
export function mealsOn(day: number, rows: readonly DishRow[] = []): Meal[] {
  return mealNames.map(name => {
    const dishes = new Map<string, string[]>()
    for (const row of rows) {
      const meal = row.mealType === '午餐' ? asSent('中餐') : row.mealType
      const dish = row[weekdays[day]!]?.trim()
      if (meal !== name || !dish || dish === '暂无') continue
      dishes.set(row.dishType ?? '', [...dishes.get(row.dishType ?? '') ?? [], dish])
    }
    return { name, dishes: [...dishes].map(([kind, names]) => ({ kind, names })) }
  }).filter(({ dishes }) => dishes.length)
}

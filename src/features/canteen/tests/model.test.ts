/*
 * Checks the pure functions of the model with small handmade rows: the grouping of dishes by meal
 * and kind, the choice of a restaurant and the text of its hours.
 */
import { expect, it } from 'vitest'
import { mealsOn, restaurantFor, servedAt, type Restaurant } from '../model'

it('the dishes of a day are grouped, and meals without dishes are left out', () => {
  const rows = [
    { mealType: '午餐', dishType: '热菜', mon: '大盘鸡', tue: '暂无' }, { mealType: '中餐', dishType: '热菜', mon: '过油肉' },
    { mealType: '晚餐', dishType: '主食', mon: '', tue: '汤饭' }, { mealType: '早餐', dishType: '汤粥', mon: '奶茶' },
  ]
  // Breakfast comes first although its row is last, because the order is that of `mealNames`. "午餐"
  // counts as "中餐", so both lunch rows share one group.
  expect(mealsOn(0, rows)).toEqual([
    { name: '早餐', dishes: [{ kind: '汤粥', names: ['奶茶'] }] }, { name: '中餐', dishes: [{ kind: '热菜', names: ['大盘鸡', '过油肉'] }] },
  ])
  expect(mealsOn(1, rows).map(({ name }) => name)).toEqual(['晚餐'])
})

it('the serving times are those of the main restaurant, or of the next best one', () => {
  const of = (restaurantName: string, food: '1' | '2', isMain: boolean): Restaurant =>
    ({ restaurantName, food, isMain, mealTypeDes: [{ mealTypeName: '早餐', startTime: '08:00:00', endTime: '10:00:00' }] })
  const all = [of('一', '1', false), of('二', '1', true)]
  expect(restaurantFor('1', all)?.restaurantName).toBe('二')
  // None serves food '2', so the first of the list is taken, not the main one.
  expect(restaurantFor('2', all)?.restaurantName).toBe('一')
  expect(servedAt('早餐', all[0])).toBe('08:00-10:00')
  expect(servedAt('夜宵', all[0])).toBeUndefined()
})

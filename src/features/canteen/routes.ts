/*
 * Defines the pages on meals and the meal card, each with a path, a title key and an import that
 * runs only when `load` is called. Two paths share `MealPayments.vue`: the one for administrators
 * sets `ofOne` and accepts `personPin` and `workCode` in its query.
 */
import { definePage } from '@/core'

export const weeklyMenu = definePage('mod/mylife/weeklyMenu', {
  title: 'mylife_module.weeklyMenu',
  load: () => import('./pages/WeeklyMenu.vue'),
})
export const mealTimes = definePage('mod/mylife/menuTime', {
  title: 'menu_time_module.mealTime',
  load: () => import('./pages/MealTimes.vue'),
})
export const ownPayments = definePage('mod/mylife/mealCardDetail', {
  title: 'mylife_module.mealCardDetail',
  load: () => import('./pages/MealPayments.vue'),
})
/** The payments of a resident with the meal card. Opened by administrators who inspect the resident's room. */
export const paymentsOfOne = definePage<'personPin' | 'workCode'>('mod/HQGLY/inspection/inspectionMealCardDetail', {
  title: 'mylife_module.mealCardDetail',
  load: () => import('./pages/MealPayments.vue'),
  props: { ofOne: true },
})
export const recharges = definePage('mod/mylife/rechargeRecord', {
  title: 'mylife_module.rechargeRecord',
  load: () => import('./pages/Recharges.vue'),
})

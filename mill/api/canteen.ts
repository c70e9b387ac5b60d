/*
 * Answers requests for canteen menus, restaurants, meal card payments and recharges. Menus are
 * worked out on request: weeksOf puts the park, the kind of menu and the Monday into an id, and
 * menuOf rebuilds the week's dishes from that id, so the two must agree on its format. Payments
 * and recharges are read from the world, turned into rows and cut into pages.
 */
import { addTime, DAY, latestFirst, readTime, writeDay, writeTime } from '../clock'
import { carePlans, chineseMenu, newDishes, uyghurMenu } from '../data/meals'
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { hundredths, sum } from '../figures'
import { pageOf } from '../lists'
import type { World } from '../world'
import { type Park, parks } from '../world/dormitory/estate'
import { type CardMove, mealCardOf, meals } from '../world/dormitory/mealCards'
import { meterRecharges } from '../world/dormitory/meters'
import { checkOwn, staysOf } from '../world/dormitory/stays'
import { employee } from '../world/people/people'

const weekdays = ['mon', 'tue', 'wed', 'thu', 'fri', 'sat', 'sun']
/**
 * Each type becomes one digit of a menu id, and menuOf reads exactly one digit for it.
 */
const kinds = [{ type: 1, name: '汉餐', menu: chineseMenu }, { type: 2, name: '清餐', menu: uyghurMenu }]
const weeksBefore = 5

/**
 * getDay counts from Sunday as 0, so adding 6 modulo 7 gives the days since Monday: 2 for a
 * Wednesday (3), 6 for a Sunday. A day number below 1 rolls back into the month before.
 */
const mondayOf = (day: Date) => new Date(day.getFullYear(), day.getMonth(), day.getDate() - (day.getDay() + 6) % 7)
/**
 * Counts calendar days instead of adding hours, so the result stays at midnight when the clocks
 * change.
 */
const daysLater = (day: Date, days: number) => new Date(day.getFullYear(), day.getMonth(), day.getDate() + days)

const parkWithId = (id: string | undefined) => parks.find(park => String(park.id) === id)

/** The weekly menus of a park's canteens: those of the next week, of this one and of the five before, newest first. */
const weeksOf = ({ now }: World, park: Park) =>
  Array.from({ length: weeksBefore + 2 }, (_, back) => daysLater(mondayOf(now()), (1 - back) * 7)).flatMap(monday =>
    kinds.map(({ type }) => ({
      id: `${park.id}${type}${writeDay(monday).replaceAll('-', '')}`,
      type,
      statDate: writeDay(monday),
      endDate: writeDay(daysLater(monday, 6)),
    })),
  )

function menuOf(world: World, id = '') {
  // Splits an id such as 1220240506 into park 1, type 2 and 6 May 2024.
  const [, park, type, year, month, day] = /^(\d)(\d)(\d{4})(\d\d)(\d\d)$/.exec(id) ?? refuse('菜单不存在')
  const { menu } = kinds.find(kind => String(kind.type) === type) ?? refuse('菜单不存在')
  const chance = world.random(`menu ${id}`)
  const start = readTime(`${year}-${month}-${day}`)
  // Numbers the weeks since 1970. Monday 6 May 2024 is day 19849, or 2835.57 weeks, which rounds
  // to 2836, and the next Monday gives 2837. Adding the park's digit shifts the parks against each
  // other.
  const week = Math.round(start.getTime() / (7 * DAY)) + Number(park)
  // The dishes move up one place each week: with five dishes, Monday of week 2836 gets index 1 and
  // Tuesday index 2. A short list starts again within the week.
  return {
    canteenMenu: {
      weekNewDish: newDishes[week % newDishes.length],
      weekCarePlan: carePlans[week % carePlans.length],
      lastWeekPopular: chance.pick(chance.pick(menu)[2]),
    },
    canteenDistList: menu.map(([mealType, dishType, dishes]) => ({
      mealType,
      dishType,
      ...Object.fromEntries(weekdays.map((day, place) => [day, dishes[(place + week) % dishes.length]])),
    })),
  }
}

/** Serving times of the meals, for the list of restaurants. This list calls lunch 中餐 instead of 午餐. */
const mealTypeDes = ['早餐', '午餐', '晚餐', '夜宵'].map(name => {
  const { from, to } = meals.find(meal => meal.name === name)!
  return { mealTypeName: name === '午餐' ? '中餐' : name, startTime: `${from}:00`, endTime: `${to}:00` }
})

const restaurantsOf = ({ parkName }: Park) => [['一食堂', '清餐', '1'], ['二食堂', '汉餐', '1'], ['东区餐厅', '汉餐', '0']].map(([name, kind, isMain]) => ({
  restaurantName: `${parkName}${name}`, mealVariety: kind, mealVarietyName: kind === '汉餐' ? '中餐' : kind, isMain,
  mealTypeDes: isMain === '1' ? mealTypeDes : mealTypeDes.slice(0, 3),
}))

const paymentRow = ({ at, money, balance }: CardMove) => ({ id: String(at.getTime()), posTime: writeTime(at), money, balance })

/** The meals that were paid with a card in a month, newest first. The default is the user's own card. */
function requestedPayments({ world, user, query: { personPin = user.workCode, month = '' } }: SignedInCall) {
  // Has to stay ahead of the read, since personPin comes from the request and may name somebody
  // else.
  checkOwn(user, { workCode: personPin })
  // The dash keeps a month such as 2024-1 from matching October. filter makes a new array, so
  // reverse leaves the card's own list as it is.
  return mealCardOf(world, employee(world, personPin))
    .filter(({ kind, at }) => kind === 'meal' && writeDay(at).startsWith(`${month}-`)).reverse()
}

const paymentPage = (call: SignedInCall) => pageOf(requestedPayments(call), call.query, paymentRow)
const paymentSum = (call: SignedInCall) => hundredths(sum(requestedPayments(call), ({ money }) => money))

const cards = 'canteen/mealCardChargeRecord'

export default endpoints({
  'GET canteen/canteenMenu/menuList': ({ world, query }) => {
    const park = parkWithId(query.parkId)
    return park ? weeksOf(world, park) : []
  },
  'GET canteen/canteenMenu/details': ({ world, query }) => menuOf(world, query.id),
  'GET canteen/restaurantConfig/listByParkId': ({ query }) =>
    (query.parkId ? [parkWithId(query.parkId) ?? refuse('园区不存在')] : parks).flatMap(restaurantsOf),

  [`GET ${cards}/getMealConsumerRecordPage` as const]: paymentPage,
  [`GET ${cards}/getMealConsumerRecordPageByPersonPin` as const]: paymentPage,
  [`GET ${cards}/getMealConsumerRecordSumMoney` as const]: paymentSum,
  [`GET ${cards}/getMealConsumerRecordSumMoneyByPersonPin` as const]: paymentSum,

  [`GET ${cards}/getUserChargeRecordPage` as const]: ({ world, user, query }) => {
    const recharges = mealCardOf(world, user).filter(({ kind }) => kind !== 'meal').reverse()
    return pageOf(recharges, query, ({ kind, at, money }) => ({
      id: String(at.getTime()),
      chargeTime: writeTime(at),
      chargeType: kind === 'refund' ? 1 : 0,
      chargeAmount: money,
      chargeWay: String((at.getDate() % 4) + 1),
    }))
  },

  // Payments for water and power in the user's rooms since the user moved in, newest first.
  'GET hostel/hostelHydropowerRecharge/getUserRechargeRecordPage': ({ world, user, query }) => {
    // Counted from the start of the world, not from now, so the limit does not move as time
    // passes.
    const yearAgo = addTime(world.began, -365 * DAY)
    const recharges = staysOf(world, user).flatMap(({ room, begins }) => meterRecharges(world, room, begins > yearAgo ? begins : yearAgo))
    // The payments of several rooms come one room after another, so they must be sorted together
    // before paging.
    return pageOf(recharges.sort(latestFirst(({ at }) => at)), query, ({ at, money }) =>
      ({ id: String(at.getTime()), rechargeTime: writeTime(at), rechargeAmount: money, payType: String(at.getDate() % 3 + 1) }))
  },
})

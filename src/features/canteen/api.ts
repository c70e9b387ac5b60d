import {
  alsoNamed, amount, apiGet, listOrEmpty, NO_VALUE, oneOf, orElse, pageOf, record, text, textOrEmpty, time,
  type Read,
} from '@/core'
import type { Page, PageNumber } from '@/kit'
import { readMenu, readMenuWeek, readRestaurant, type Food, type Restaurant } from './model'

/** The weekly menus of a park, the newest last. The request names the park even if there is none. */
export const getWeeks = async ({ parkId = '' }: { parkId?: string }) =>
  [...await apiGet({ url: 'canteen/canteenMenu/menuList', params: { parkId } }, listOrEmpty(readMenuWeek))].reverse()

export const getMenu = (id: string | number) => apiGet({ url: 'canteen/canteenMenu/details', params: { id } }, readMenu)

const readSentRestaurant = record({ ...readRestaurant.fields, mealVariety: alsoNamed(text, 'mealVarietyName') })

/**
 * Returns the restaurants of a park with their kind of food. "清餐" is Uyghur food; the back end has several names for
 * Chinese food.
 */
export async function getRestaurants({ parkId }: { parkId?: string }): Promise<Restaurant[]> {
  const restaurants = await apiGet({ url: 'canteen/restaurantConfig/listByParkId', params: { parkId } }, listOrEmpty(readSentRestaurant))
  return restaurants.map(restaurant => {
    const food: Food = restaurant.mealVariety === '清餐' ? '2' : '1'
    return { ...restaurant, food }
  })
}

/** A payment with a meal card. */
const readPayment = record({ id: text, posTime: orElse(time, ''), money: amount, balance: amount })
export type Payment = Read<typeof readPayment> & { id: string }

/** The month of the payments. With `personPin` they are the payments of another person, otherwise those of the user. */
interface Asked { yearMonth: string, personPin?: string }

const cards = (name: string) => `canteen/mealCardChargeRecord/${name}`
const paramsOf = ({ yearMonth, personPin }: Asked) => ({ month: yearMonth, personPin })
const payments = (name: string, { personPin }: Asked) => cards(personPin ? `${name}ByPersonPin` : name)

/**
 * Returns a page of payments, each with an id. If the back end sends none, the time, the sum and the balance identify
 * a payment.
 */
export async function findPayments(page: PageNumber, asked: Asked): Promise<Page<Payment>> {
  const params = { ...page, ...paramsOf(asked) }
  const found = await apiGet({ url: payments('getMealConsumerRecordPage', asked), params }, pageOf(readPayment))
  return { ...found, records: found.records.map(row => ({ ...row, id: row.id || [row.posTime, row.money, row.balance].join() })) }
}
export const sumPayments = (asked: Asked) =>
  apiGet({ url: payments('getMealConsumerRecordSumMoney', asked), params: paramsOf(asked) }, amount)

/** A recharge of a meal card or of the meter for water and power, or a refund. */
export interface Recharge { id: string, time?: string, amount: string, isRefund: boolean, way?: string }

const readRecharge = record({
  id: textOrEmpty,
  rechargeTime: alsoNamed(time, 'chargeTime', 'createTime'),
  rechargeAmount: alsoNamed(text, 'chargeAmount', 'amount'),
  chargeType: oneOf(0, 1),
  payType: alsoNamed(text, 'chargeWay'),
})

async function findRecharges(url: string, params: PageNumber): Promise<Page<Recharge>> {
  const page = await apiGet({ url, params: { ...params } }, pageOf(readRecharge))
  const records = page.records.map(({ id, rechargeTime, rechargeAmount, chargeType, payType }): Recharge => {
    const isRefund = chargeType === 1
    const amount = rechargeAmount ? `${isRefund ? '-' : '+'}${rechargeAmount}` : NO_VALUE
    return { id, time: rechargeTime, amount, isRefund, way: payType }
  })
  return { ...page, records }
}
export const findMeterRecharges = (page: PageNumber) => findRecharges('hostel/hostelHydropowerRecharge/getUserRechargeRecordPage', page)
export const findCardRecharges = (page: PageNumber) => findRecharges(cards('getUserChargeRecordPage'), page)

import { apiGet, formatDateTime } from '@/core'
import type { Page, PageNumber } from '@/kit'
import type { Food, Menu, MenuWeek, Restaurant } from './model'

/** The newest last. */
export const getWeeks = async (parkId: string) =>
  [...await apiGet<MenuWeek[] | null>({ url: 'canteen/canteenMenu/menuList', params: { parkId } }) ?? []].reverse()

export const getMenu = (id: string | number) => apiGet<Menu | null>({ url: 'canteen/canteenMenu/details', params: { id } })

type SentRestaurant = Omit<Restaurant, 'food'> & { mealVarietyName?: string | null, mealVariety?: string | null }

/** Chinese food goes by two names. */
export async function getRestaurants({ parkId }: { parkId?: string }): Promise<Restaurant[]> {
  const restaurants = await apiGet<SentRestaurant[] | null>({ url: 'canteen/restaurantConfig/listByParkId', params: { parkId } }) ?? []
  return restaurants.map(restaurant => {
    const food: Food = (restaurant.mealVariety ?? restaurant.mealVarietyName) === '清餐' ? '2' : '1'
    return { ...restaurant, food }
  })
}

/** What was paid with a meal card. */
export interface Payment { id: string, posTime: string, money?: number | string | null, balance?: number | string | null }

/** Of the user, or of somebody else. */
interface Asked { yearMonth: string, personPin?: string }

const cards = (name: string) => `canteen/mealCardChargeRecord/${name}`
const paramsOf = ({ yearMonth, personPin }: Asked) => ({ month: yearMonth, personPin })
const payments = (name: string, { personPin }: Asked) => cards(personPin ? `${name}ByPersonPin` : name)

/** Two may be of the same second, and not every back end tells their ids: the balance tells them apart. */
export async function findPayments(page: PageNumber, asked: Asked): Promise<Page<Payment>> {
  const reply = await apiGet<Page<Omit<Payment, 'id'> & { id?: string | number }> | null>(
    { url: payments('getMealConsumerRecordPage', asked), params: { ...page, ...paramsOf(asked) } },
  )
  const records = (reply?.records ?? []).map(row => ({ ...row, id: String(row.id ?? [row.posTime, row.money, row.balance].join()) }))
  return { records, total: reply?.total ?? 0 }
}
export const sumPayments = (asked: Asked) =>
  apiGet<number | string | null>({ url: payments('getMealConsumerRecordSumMoney', asked), params: paramsOf(asked) })

/** Money put on a meter or a card, or given back. */
export interface Recharge { id: string, time: string, amount: string, isRefund: boolean, way?: string | number | null }

type Sent = { id: string } & Partial<Record<'rechargeTime' | 'chargeTime' | 'createTime', string | null>>
  & Partial<Record<'rechargeAmount' | 'chargeAmount' | 'amount' | 'chargeType' | 'payType' | 'chargeWay', string | number | null>>

async function findRecharges(url: string, params: PageNumber): Promise<Page<Recharge>> {
  const page = await apiGet<Page<Sent> | null>({ url, params: { ...params } })
  const records = (page?.records ?? []).map((row): Recharge => {
    const isRefund = Number(row.chargeType) === 1
    return {
      id: row.id,
      time: row.rechargeTime || row.chargeTime || formatDateTime(row.createTime, 'yyyy-MM-dd HH:mm:ss'),
      amount: `${isRefund ? '-' : '+'}${row.rechargeAmount ?? row.chargeAmount ?? row.amount ?? 0}`,
      isRefund,
      way: row.payType ?? row.chargeWay,
    }
  })
  return { records, total: page?.total ?? 0 }
}
export const findMeterRecharges = (page: PageNumber) => findRecharges('hostel/hostelHydropowerRecharge/getUserRechargeRecordPage', page)
export const findCardRecharges = (page: PageNumber) => findRecharges(cards('getUserChargeRecordPage'), page)

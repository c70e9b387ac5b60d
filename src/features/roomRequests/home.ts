/*
 * Registers three home page cards that share one lazily loaded component and differ in `of`.
 */
import { defineHomeSections } from '@/home/sections'

const card = (of: string) => ({ load: () => import('./cards/AgreedCard.vue'), props: { of } })

defineHomeSections({
  HomeResidenceApplication: card('checkIn'),
  HomeWithdrawalApplication: card('checkOut'),
  HomeChangeRoomApplication: card('roomChange'),
})

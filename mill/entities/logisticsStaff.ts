/*
 * Lists the phone contacts for residents, dormitory offices first and then the canteens, numbered
 * from 1 across both.
 */
import { makeName } from '../data/names'
import { endpoints } from '../endpoints'
import { people } from './people'

/**
 * The order matters: the place decides how a name is made, and the first canteen is the one
 * without a phone.
 */
const canteens = ['汉餐厅', '清真餐厅']
const offices: Record<string, string> = { hqgly_room: '员工公寓', hqgly_repair: '公寓维修', hqgly_inspect: '公寓巡检' }

export default endpoints({
  // Whom residents can call; one kitchen has no phone.
  'GET admin/logisticsStaffContact/list': ({ world }) => {
    const chance = world.random('kitchens')
    return [
      ...people(world)
        .filter(({ username }) => username in offices)
        .map(({ username, name, phone }) => ({ locationName: offices[username], name, phone })),
      ...canteens.map((locationName, place) => ({
        locationName,
        name: makeName(chance, place === 0, place === 1),
        phone: place ? '' : `139${chance.whole(10_000_000, 99_999_999)}`,
      })),
    ].map((row, place) => ({ id: place + 1, ...row }))
  },
})

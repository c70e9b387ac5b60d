import { phoneOf } from '@mill/phone'
import type { World } from '@mill/world'

/** The plates of the running morning shift, newest first. */
export const platesOf = (world: World): Promise<{ id: string }[]> =>
  phoneOf(world, 'qhdcg').get('mesmultidata/plucker/records', { startTime: '2025-06-18 10:00:00', endTime: '2025-06-18 22:00:00' })

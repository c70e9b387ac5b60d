import { definePage } from '@/core'

/** The query key `factoryCode` names the mill that is open at first. */
export const parkPerson = definePage<'factoryCode'>('mod/YQZ/leader/parkPerson', {
  title: 'leader_module.parkPersonTitle',
  load: () => import('./pages/ParkPerson.vue'),
})

import { endpoints } from '../endpoints'
import { defineEntity, type World } from '../world'

/** The workers for whom something has changed since their phones last asked, by user id. */
const changed = defineEntity('refreshFlags', () => new Set<string>())

export const tellChange = (world: World, userId: string) => void changed(world).add(userId)

export default endpoints({
  'GET admin/pushApp/isRefresh': ({ world, user }) => changed(world).delete(user.userId),
})

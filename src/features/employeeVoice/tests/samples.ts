import { letters } from '@mill/world/letters/employeeVoice'
import type { World } from '@mill/world'
import type { Samples } from '../../../../tests/pages'

/**
 * The id is looked up in the given world, which must hold at least one letter by this user.
 */
const own = (world: World) => ({ id: letters(world).find(({ writer }) => writer.username === 'xswxg')!.id })

export default {
  'mod/mylife/employeeVoice': { user: 'xswxg' },
  'mod/mylife/employeeVoiceHistory': { user: 'xswxg' },
  'mod/mylife/employeeVoiceDetail': { user: 'xswxg', query: own },
} satisfies Samples

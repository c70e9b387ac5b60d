/*
 * Maps the path of each letter page to the user who opens it, and gives the detail pages a query
 * built from the world.
 */
import { letters } from '@mill/world/letters/employeeVoice'
import { mails } from '@mill/world/letters/mail'
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/mylife/employeeVoice': { user: 'xswxg' },
  'mod/mylife/employeeVoiceHistory': { user: 'xswxg' },
  'mod/mylife/employeeVoiceDetail': {
    user: 'xswxg',
    // The id comes from a letter by the same user. The world must hold one, otherwise reading `id`
    // throws.
    query: world => ({ id: letters(world).find(({ writer }) => writer.username === 'xswxg')!.id }),
  },
  'mod/main/chairmanMail': { user: 'xsdcg' },
  'mod/chairmanMail/chairmanMailHistory': { user: 'xsdcg' },
  'mod/chairmanMail/chairmanMailDetail': {
    user: 'xsdcg',
    query: world => ({ id: mails(world).find(({ writer }) => writer.username === 'xsdcg')!.id }),
  },
} satisfies Samples

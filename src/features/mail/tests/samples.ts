/*
 * Names the user who opens each page for letters.
 */
import { mails } from '@mill/world/letters/mail'
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/main/chairmanMail': { user: 'xsdcg' },
  'mod/chairmanMail/chairmanMailHistory': { user: 'xsdcg' },
  'mod/chairmanMail/chairmanMailDetail': {
    user: 'xsdcg',
    // Takes a letter this user wrote; without one, the test fails here.
    query: world => ({ id: mails(world).find(({ writer }) => writer.username === 'xsdcg')!.id }),
  },
} satisfies Samples

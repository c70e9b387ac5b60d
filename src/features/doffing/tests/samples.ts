/*
 * Pairs every path defined in the doffing routes with the user who opens it as a sample. No entry
 * has a query, so the pages are sampled without a given shift or frame. A new route needs its own
 * line here.
 */
import type { Samples } from '../../../../tests/pages'

export default {
  'mod/fallingVeil/fallingVeilHistory': { user: 'xsdcg' },
  'mod/fallingVeil/fallingVeilPredict': { user: 'xsdcg' },
  'mod/XSZZ/fallingVeil/fallingVeilHistory': { user: 'xszz' },
  'mod/XSZZ/fallingVeil/fallingVeilPredict': { user: 'xszz' },
  'mod/YZBZ/fallingVeil/fallingVeilHistory': { user: 'yzbz' },
  'mod/YZBZ/fallingVeil/fallingVeilPredict': { user: 'yzbz' },
  'mod/KCG/fallingVeil/fallingVeilHistory': { user: 'xskczz' },
  'mod/KCG/fallingVeil/fallingVeilPredict': { user: 'xskczz' },
  'mod/YQZ/fallingVeil/fallingVeilAnalysis': { user: 'yqz' },
  'mod/WXGDZ/fallingVeil/fallingVeilAnomaly': { user: 'xsgdz' },
  'mod/WXGDZ/fallingVeil/fallingVeilAnomalyHistory': { user: 'xsgdz' },
} satisfies Samples

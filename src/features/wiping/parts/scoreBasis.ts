import { findDisputed, mergeValues, type FormBasis } from '@/kit'
import { field, inOneLine, t } from '@/texts'
import { getLastScore, getScoreForm, type LastScore, type Score, type ScoreForm } from '../api'
import { verdictText } from './words'

/** The saved values of a machine's form, and the last score that was submitted. */
interface SavedScore { values: Record<string, unknown>, lastScore: LastScore }

/** The values that a colleague may have filled in as well: the points of each item, the remark and the photos. */
const valuesOf = ({ evaluationContent, remark, files }: Pick<Score, 'evaluationContent' | 'remark' | 'files'>): SavedScore['values'] =>
  ({ ...evaluationContent.map(({ pointsDeducted }) => pointsDeducted), remark: remark ?? '', files: files ?? '' })

const isNew = (score: LastScore, before: SavedScore): score is NonNullable<LastScore> => !!score && score.time !== before.lastScore?.time

const describeScore = ({ by, verdict, pointsDeducted, remark }: NonNullable<LastScore>) =>
  field(by ?? '', inOneLine(verdictText(verdict), field(t('wiping.totalDeduction'), pointsDeducted), remark))

/** The basis of a machine's score. A colleague may submit a score, or save values, while the user fills in the form. */
export function createScoreBasis(form: ScoreForm, lastScore: LastScore, type: 0 | 1) {
  const { taskId, evaluationContent } = form
  /** The saved score as the user knows it: the loaded one, or what the user has just saved, without a colleague's values. */
  let saved: SavedScore = { values: valuesOf(form), lastScore }
  /** The score that is being sent, before a colleague's values were merged into it. */
  let own: Score | undefined

  function describeValue(name: string, value: unknown) {
    if (name === 'remark') return field(t('efficiency_module.remark'), String(value))
    if (name === 'files') return field(t('wiping.media'), String(value).split(',').filter(Boolean).length)
    return field(evaluationContent[Number(name)]?.checkItem ?? '', value as number | null)
  }

  const basedOn: FormBasis<Score, SavedScore> = {
    was: () => saved,
    async read() {
      own = undefined
      const [lastScore, present] = await Promise.all([
        getLastScore({ taskId }, type),
        getScoreForm({ taskId }).then(valuesOf, (error: Error) => error),
      ])
      // The back end may refuse the form of a machine that has passed.
      if (present instanceof Error && !lastScore) throw present
      return { values: present instanceof Error ? saved.values : present, lastScore }
    },
    tell: (before, { values, lastScore }, score) => isNew(lastScore, before) ? describeScore(lastScore)
      : findDisputed(before.values, values, valuesOf(score)).map(name => describeValue(name, values[name])).join('\n'),
    merge(before, present, score) {
      own = score
      // After a score, the saved form is empty.
      if (isNew(present.lastScore, before)) return score
      const { remark, files, ...points } = mergeValues(before.values, present.values, valuesOf(score))
      return {
        ...score,
        evaluationContent: score.evaluationContent.map((item, place) => ({ ...item, pointsDeducted: points[place] as number | null })),
        ...score.remark !== undefined && { remark: String(remark) },
        ...score.files !== undefined && { files: String(files) },
      }
    },
  }
  return {
    basedOn,
    /** Notes the values that the user has just saved. */
    noteSaved(score: Score) { saved = { ...saved, values: valuesOf(own ?? score) } },
  }
}

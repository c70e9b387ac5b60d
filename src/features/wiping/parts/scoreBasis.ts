import { computed } from 'vue'
import { isRefusal } from '@/core'
import { fillGaps, findFilledIn, type FormBasis } from '@/kit'
import { field, inOneLine, t, wordText } from '@/texts'
import { getLastScore, getScoreForm, type LastScore, type Score, type ScoreForm } from '../api'
import { verdictText } from './words'

/** What several people may fill in: the points by the places of their items, the texts and the photos. */
type Values = { [place: number]: number | null } & Pick<Score, 'timeoutReason' | 'remark' | 'files'>
/** The values that are saved at the back end, and the last score that was submitted. */
type SavedScore = Values & {
  lastScore?: LastScore
  /** The reason why the back end accepts no more scores, such as a colleague's score that has passed the machine. */
  refusal?: Error
}

type Sheet = Pick<Score, 'evaluationContent' | 'timeoutReason' | 'remark' | 'files'>

const valuesOf = ({ evaluationContent, timeoutReason, remark, files }: Sheet): Values =>
  ({ ...evaluationContent.map(({ pointsDeducted }) => pointsDeducted), timeoutReason, remark, files })

/** Returns a score, or the form of a score, with other values. */
const withValues = <Filled extends Sheet>(sheet: Filled, { timeoutReason, remark, files, ...points }: Values): Filled => ({
  ...sheet,
  timeoutReason,
  remark,
  files,
  evaluationContent: sheet.evaluationContent.map((item, place) => ({ ...item, pointsDeducted: points[place] ?? null })),
})

const describeScore = ({ by, verdict, pointsDeducted, remark }: NonNullable<LastScore>) =>
  field(by ?? '', inOneLine(verdictText(verdict), pointsDeducted != null && field(t('wiping.totalDeduction'), pointsDeducted), remark))

const isNewer = (score: LastScore, earlier: LastScore): score is NonNullable<LastScore> => !!score && score.time !== earlier?.time

interface Loaded { form: ScoreForm, lastScore: LastScore }

/**
 * The data that a machine's score is based on. A colleague may submit a score, or save values, while the user fills in
 * the form.
 */
export function useScoreBasis(loaded: () => Loaded, type: 0 | 1) {
  const { form, lastScore } = loaded()
  const { taskId } = form

  /**
   * The saved form. If the back end leaves out a value that it sent before, the former value stays until a colleague
   * submits a score.
   */
  const saved = computed(() => {
    const present = loaded()
    if (isNewer(present.lastScore, lastScore)) return present.form
    return withValues(present.form, fillGaps({}, valuesOf(form), valuesOf(present.form)))
  })

  function describeValue(name: string, values: Values) {
    if (name === 'timeoutReason') return field(t('wiping.overtimeReason'), values.timeoutReason)
    if (name === 'remark') return field(t('efficiency_module.remark'), values.remark)
    if (name === 'files') return field(t('wiping.media'), values.files!.split(',').length)
    return field(wordText(saved.value.evaluationContent[Number(name)]?.checkItem ?? ''), values[Number(name)])
  }

  const basedOn: FormBasis<Score, SavedScore> = {
    was: () => ({ ...valuesOf(saved.value), lastScore }),
    async read() {
      const [latest, present] = await Promise.all([
        getLastScore({ taskId }, type),
        getScoreForm({ taskId }).then(valuesOf, (error: Error) => error),
      ])
      if (!(present instanceof Error)) return { ...present, lastScore: latest }
      if (isRefusal(present) && isNewer(latest, lastScore)) return { lastScore: latest, refusal: present }
      throw present
    },
    valuesOf,
    refuse: (_, { refusal }) => refusal?.message,
    tell(before, present, score) {
      const { replaced, added } = findFilledIn<Values>(before, present, valuesOf(score))
      // Values that a colleague has added are always kept. After an interim save the user sees them in the form. A final
      // score closes the form, so the user is asked before.
      const values = score.status ? [...replaced, ...added] : replaced
      return [
        // An interim save doesn't replace the last score.
        score.status && isNewer(present.lastScore, before.lastScore) && describeScore(present.lastScore),
        ...values.map(name => describeValue(name, present)),
      ].filter(Boolean).join('\n')
    },
    merge: (before, present, score) => withValues(score, fillGaps<Values>(before, present, valuesOf(score))),
  }
  return { saved, basedOn }
}

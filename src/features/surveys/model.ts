import { idAsSent, listOf, momentOf, number, orElse, record, text, textOrEmpty, time, type Read } from '@/core'
import type { Faults } from '@/kit'
import { now } from '@/platform'
import { t } from '@/texts'

const readQuestion = record({
  id: orElse(idAsSent, ''),
  sortOrder: number,
  questionType: textOrEmpty,
  questionText: text,
  isRequired: text,
  options: listOf(record({ id: textOrEmpty, optionText: text, optionValue: text })),
  placeholder: text,
  maxLength: number,
  minValue: number,
  maxValue: number,
  rateMax: number,
})
export type Question = Read<typeof readQuestion>

/** A questionnaire for employees. */
export const readQuestionnaire = record({
  id: orElse(idAsSent, ''),
  title: text,
  description: text,
  createBy: text,
  startTime: time,
  endTime: time,
  /** The time at which the user answered the questionnaire */
  submitTime: time,
  /** "2" for closed questionnaires */
  status: text,
  /** "1" if the questionnaire can be answered again */
  isRepeat: text,
  questions: listOf(readQuestion),
})
export type Questionnaire = Read<typeof readQuestionnaire>

export const readAnswerDetail = record({
  questionId: orElse(idAsSent, ''),
  questionType: textOrEmpty,
  answerText: text,
  answerValue: text,
  optionId: text,
})
export type AnswerDetail = Read<typeof readAnswerDetail>

export const isExpired = ({ endTime, status }: Questionnaire) =>
  status === '2' || momentOf(endTime) < now()

export const isRepeatable = ({ isRepeat }: Questionnaire) => isRepeat === '1'

/** The answer to one question. If a question takes several answers, it is the list of the selected options' ids. */
export type Answer = string | readonly string[]
export type Answers = Readonly<Record<string, Answer>>

export const isRequired = ({ isRequired }: Question) => isRequired === '1'

export const rangeOf = ({ minValue = 0, maxValue = 100 }: Question) => ({ min: minValue, max: maxValue })

/** The error messages for missing or invalid answers, keyed by the name of the question's field. */
export const faultsOf = (questions: readonly Question[], answers: Answers): Faults =>
  Object.fromEntries(questions.map((question, place) => [fieldOf(question), faultOf(question, place + 1, answers[question.id] ?? '')]))

/** The name of the form field for a question. An id alone could be a number, and JavaScript would sort such keys first. */
export const fieldOf = ({ id }: Question) => `question ${id}`

function faultOf(question: Question, num: number, answer: Answer) {
  if (isRequired(question) && !answer.length) return t('question_detail_module.please_complete_question', { num })
  const { min, max } = rangeOf(question)
  const isInside = Number(answer) >= min && Number(answer) <= max
  const isOutside = question.questionType === 'number' && answer.length > 0 && !isInside
  return isOutside && t('question_detail_module.number_range_tip', { num, min, max })
}

/** Converts the answers to the format of the back end. Unanswered questions are left out. */
export function detailsOf(questions: readonly Question[], answers: Answers): AnswerDetail[] {
  return questions.flatMap(({ id, questionType, options }) => {
    const answer = answers[id]
    if (!answer?.length) return []
    const base = { questionId: id, questionType }
    if (questionType !== 'single' && questionType !== 'multiple')
      return [{ ...base, answerText: String(answer), answerValue: String(answer) }]
    const ids = [answer].flat()
    const chosen = options?.filter(option => ids.includes(option.id)) ?? []
    return [
      {
        ...base,
        answerText: chosen.map(({ optionText }) => optionText ?? '').join(),
        answerValue: chosen.map(({ optionValue }) => optionValue ?? '').join(),
        optionId: ids.join(),
      },
    ]
  })
}

/** Converts the answers from the format of the back end. */
export const answersFrom = (details: readonly AnswerDetail[]): Answers =>
  Object.fromEntries(
    details.map(({ questionId, questionType, answerText, answerValue, optionId }) => {
      if (questionType === 'multiple') return [questionId, optionId?.split(',').filter(Boolean) ?? []]
      return [questionId, questionType === 'single' ? optionId ?? '' : answerText || answerValue || '']
    }),
  )

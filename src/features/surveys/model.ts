import { listOf, momentOf, number, record, text, textOrEmpty, type Read } from '@/core'
import type { Faults } from '@/kit'
import { now } from '@/platform'
import { t } from '@/texts'

const readQuestion = record({
  id: textOrEmpty,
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

/** What logistics wants to know of people. */
export const readQuestionnaire = record({
  id: textOrEmpty,
  title: text,
  description: text,
  createBy: text,
  startTime: text,
  endTime: text,
  /** When the user has answered it. */
  submitTime: text,
  /** "2" once it is closed. */
  status: text,
  /** "1" where it can be answered again. */
  isRepeat: text,
  questions: listOf(readQuestion),
})
export type Questionnaire = Read<typeof readQuestionnaire>

export const readAnswerDetail = record({
  questionId: textOrEmpty,
  questionType: textOrEmpty,
  answerText: text,
  answerValue: text,
  optionId: text,
})
export type AnswerDetail = Read<typeof readAnswerDetail>

export const isExpired = ({ endTime, status }: Questionnaire) =>
  String(status) === '2' || momentOf(endTime) < now()

export const isRepeatable = ({ isRepeat }: Questionnaire) => String(isRepeat) === '1'

/** What somebody answers to one question; several options by their ids, in the order in which he chose them. */
export type Answer = string | readonly string[]
export type Answers = Readonly<Record<string, Answer>>

export const isRequired = (question: Question) => String(question.isRequired) === '1'

export const rangeOf = ({ minValue = 0, maxValue = 100 }: Question) => ({ min: minValue, max: maxValue })

/** What is wrong with the answers, by the fields of the questions. */
export const faultsOf = (questions: readonly Question[], answers: Answers): Faults =>
  Object.fromEntries(questions.map((question, place) => [fieldOf(question), faultOf(question, place + 1, answers[question.id] ?? '')]))

/** The name of a question's field; a bare number would change the order of the fields. */
export const fieldOf = ({ id }: Question) => `question ${id}`

function faultOf(question: Question, num: number, answer: Answer) {
  if (isRequired(question) && !answer.length) return t('question_detail_module.please_complete_question', { num })
  const { min, max } = rangeOf(question)
  const isInside = Number(answer) >= min && Number(answer) <= max
  const isOutside = question.questionType === 'number' && answer.length > 0 && !isInside
  return isOutside && t('question_detail_module.number_range_tip', { num, min, max })
}

/** As the back end takes them: without the questions that were left out. */
export function detailsOf(questions: readonly Question[], answers: Answers): AnswerDetail[] {
  return questions.flatMap(({ id, questionType, options }) => {
    const answer = answers[id]
    if (!answer?.length) return []
    const base = { questionId: id, questionType }
    if (questionType !== 'single' && questionType !== 'multiple')
      return [{ ...base, answerText: String(answer), answerValue: String(answer) }]
    const ids = [answer].flat()
    const chosen = options?.filter(option => ids.includes(String(option.id))) ?? []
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

/** Back from there, to be read. */
export const answersFrom = (details: readonly AnswerDetail[]): Answers =>
  Object.fromEntries(
    details.map(({ questionId, questionType, answerText, answerValue, optionId }) => {
      if (questionType === 'multiple') return [questionId, optionId?.split(',').filter(Boolean) ?? []]
      return [questionId, questionType === 'single' ? String(optionId ?? '') : answerText || answerValue || '']
    }),
  )

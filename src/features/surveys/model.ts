import { momentOf } from '@/core'
import type { Faults } from '@/kit'
import { now } from '@/platform'
import { t } from '@/texts'

type Text = string | null

/** What logistics wants to know of people. */
export interface Questionnaire {
  id: string | number
  title?: Text
  description?: Text
  createBy?: Text
  startTime?: Text
  endTime?: Text
  /** When the user has answered it. */
  submitTime?: Text
  /** "2" once it is closed. */
  status?: string | number | null
  /** "1" where it can be answered again. */
  isRepeat?: string | number | null
  questions?: readonly Question[] | null
}

export interface Question {
  id: string | number
  sortOrder?: number | null
  questionType: string
  questionText?: Text
  isRequired?: string | number | null
  options?: readonly { id: string | number, optionText?: Text, optionValue?: Text }[] | null
  placeholder?: Text
  maxLength?: number | null
  minValue?: number | string | null
  maxValue?: number | string | null
  rateMax?: number | null
}

export interface AnswerDetail {
  questionId: string | number
  questionType: string
  answerText?: string
  answerValue?: string
  optionId?: string
}

export const isExpired = ({ endTime, status }: Questionnaire) =>
  String(status) === '2' || momentOf(endTime) < now()

export const isRepeatable = ({ isRepeat }: Questionnaire) => String(isRepeat) === '1'

/** What somebody answers to one question; several options by their ids, in the order in which he chose them. */
export type Answer = string | readonly string[]
export type Answers = Readonly<Record<string, Answer>>

export const isRequired = (question: Question) => String(question.isRequired) === '1'

const orElse = (value: Question['minValue'], other: number) => value == null || value === '' ? other : Number(value)
export const rangeOf = ({ minValue, maxValue }: Question) => ({ min: orElse(minValue, 0), max: orElse(maxValue, 100) })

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

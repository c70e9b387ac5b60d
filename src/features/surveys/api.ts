import { apiGet, apiPost, path } from '@/core'
import type { Page, PageNumber } from '@/kit'
import { answersFrom, isRepeatable, type AnswerDetail, type Answers, type Questionnaire } from './model'

export const findSurveys = (params: PageNumber) =>
  apiGet<Page<Questionnaire>>({ url: 'hostel/questionnaire/app/myQuestionnairepage', params: { ...params } })

interface Answered {
  questionnaireInfo?: { id?: string | number | null } | null
  answerList?: readonly { details?: readonly AnswerDetail[] | null }[] | null
}

/** A questionnaire in the order of its questions, and what the user has answered where he can't do so again. */
export async function getSurvey(id: string) {
  const [questionnaire, answered] = await Promise.all([
    apiGet<Questionnaire | null>(path`hostel/questionnaire/app/details/${id}`),
    apiGet<Answered | null>({ url: 'hostel/questionnaire/app/answer/questionnaireAnswer', params: { questionnaireId: id } }),
  ])
  if (!questionnaire) return null
  const given: Answers | undefined =
    answered?.questionnaireInfo?.id && !isRepeatable(questionnaire) ? answersFrom(answered.answerList?.[0]?.details ?? []) : undefined
  return { questionnaire, given, questions: [...(questionnaire.questions ?? [])].sort((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0)) }
}

interface NewAnswer { questionnaireId: string | number, details: AnswerDetail[] }

export const sendAnswer = (data: NewAnswer) => apiPost({ url: 'hostel/questionnaire/app/answer', data })

/** Returns when the user last answered a questionnaire. */
export async function findAnswers({ questionnaireId }: NewAnswer) {
  const { records } = await findSurveys({ current: 1, size: 100 })
  return records.flatMap(({ id, submitTime }) => String(id) === String(questionnaireId) && submitTime ? submitTime : [])
}

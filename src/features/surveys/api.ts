import { apiGet, apiPost, isRefusal, listOf, pageOf, path, record, text, type Id } from '@/core'
import type { PageNumber } from '@/kit'
import { answersFrom, isRepeatable, readAnswerDetail, readQuestionnaire, type AnswerDetail, type Answers } from './model'

export const findSurveys = (params: PageNumber) =>
  apiGet({ url: 'hostel/questionnaire/app/myQuestionnairepage', params: { ...params } }, pageOf(readQuestionnaire))

const readAnswered = record({
  questionnaireInfo: record({ id: text }),
  answerList: listOf(record({ details: listOf(readAnswerDetail) })),
})

/** Returns the user's answers to a questionnaire. Some back ends refuse this request until the user has answered. */
const getAnswered = (questionnaireId: string) =>
  apiGet({ url: 'hostel/questionnaire/app/answer/questionnaireAnswer', params: { questionnaireId } }, readAnswered).catch(error => {
    if (!isRefusal(error)) throw error
  })

/**
 * Returns a questionnaire with its questions in order. If the user has answered it and can't do so again, the answers
 * are included.
 */
export async function getSurvey(id: string) {
  const [questionnaire, answered] = await Promise.all([
    apiGet(path`hostel/questionnaire/app/details/${id}`, readQuestionnaire),
    getAnswered(id),
  ])
  if (!questionnaire) return null
  const given: Answers | undefined =
    answered?.questionnaireInfo?.id && !isRepeatable(questionnaire) ? answersFrom(answered.answerList?.[0]?.details ?? []) : undefined
  return { questionnaire, given, questions: [...(questionnaire.questions ?? [])].sort((a, b) => (a.sortOrder ?? 0) - (b.sortOrder ?? 0)) }
}

interface NewAnswer { questionnaireId: Id, details: AnswerDetail[] }

export const sendAnswer = (data: NewAnswer) => apiPost({ url: 'hostel/questionnaire/app/answer', data })

/** Returns the time at which the user last answered a questionnaire, to find out whether new answers have arrived. */
export async function findAnswers({ questionnaireId }: NewAnswer) {
  const { records } = await findSurveys({ current: 1, size: 100 })
  return records.flatMap(({ id, submitTime }) => String(id) === String(questionnaireId) && submitTime ? submitTime : [])
}

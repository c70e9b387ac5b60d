/*
 * Lists surveys, shows one with its questions, and returns or accepts a user's answers. The POST
 * endpoint appends to the list from `sentAnswers`, and `answersOf` joins a user's entries there
 * with a generated one. The list, the answer view and the check for repeated answers all use
 * `answersOf`, so they agree on whether a survey was answered.
 */
import { addTime, HOUR, readTime, writeTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import type { World } from '../world'
import type { Person } from '../world/people/people'
import { type AnswerSet, type Detail, questionnaires, sentAnswers } from '../world/surveys/surveys'

type Questionnaire = ReturnType<typeof questionnaires>[number]

/**
 * A user's answers to a survey, newest first. For some surveys, an answer of each user is generated, dated before the
 * simulation began.
 */
function answersOf(world: World, user: Person, { id, answered, questions, startTime }: Questionnaire): AnswerSet[] {
  // `filter` makes a new array, so `reverse` leaves the stored list in the order of sending.
  const own = sentAnswers(world).filter(({ by, questionnaire }) => by === user.userId && questionnaire === id).reverse()
  // People hired after the survey started can't have answered it back then, so they get no
  // generated answer.
  if (!answered || user.hired > startTime) return own
  // One source, keyed by survey and person, serves the options first and then the hour. Another
  // draw in between would change the values after it.
  const chance = world.random(`answers ${id} ${user.workCode}`)
  const details = questions.map(({ id: questionId, questionType, options }): Detail => {
    const option = options.length ? chance.pick(options) : undefined
    // A question without options gets this fixed text, and its `optionId` stays undefined.
    const text = option?.optionText ?? '东区南门'
    return { questionId, questionType, answerText: text, answerValue: option?.optionValue ?? text, optionId: option?.id }
  })
  return [...own, { by: user.userId, questionnaire: id, at: addTime(readTime(startTime), chance.whole(5, 60) * HOUR), details }]
}

const questionnaireBy = (world: World, id: unknown) => questionnaires(world).find(one => one.id === String(id)) ?? refuse('问卷不存在')

export default endpoints({
  'GET hostel/questionnaire/app/myQuestionnairepage': ({ world, user, query }) => pageOf(questionnaires(world), query, one => {
    const { answered, questions, ...row } = one
    // Relies on `answersOf` putting the newest answer first.
    const [latest] = answersOf(world, user, one)
    return { ...row, submitTime: latest ? writeTime(latest.at) : '' }
  }),

  'GET hostel/questionnaire/app/details/{id}': ({ world, params }) => {
    const { answered, ...questionnaire } = questionnaireBy(world, params.id)
    return questionnaire
  },

  'GET hostel/questionnaire/app/answer/questionnaireAnswer': ({ world, user, query: { questionnaireId } }) => {
    const questionnaire = questionnaireBy(world, questionnaireId)
    const answers = answersOf(world, user, questionnaire)
    return {
      questionnaireInfo: answers.length ? { id: questionnaire.id, title: questionnaire.title } : null,
      answerList: answers.map(({ details }) => ({ details })),
    }
  },

  'POST hostel/questionnaire/app/answer': ({ world, user, body: { questionnaireId, details = [] } }) => {
    const questionnaire = questionnaireBy(world, questionnaireId)
    if (readTime(questionnaire.endTime) < world.now()) refuse('问卷已过期')
    // The generated answer counts too, so it also blocks a first submission unless `isRepeat` is
    // '1'.
    if (questionnaire.isRepeat !== '1' && answersOf(world, user, questionnaire).length) refuse('您已填写过此问卷，不可重复提交')
    // Finds the first required question without an entry in `details`. Ids are compared as text,
    // so a `questionId` of 7 matches '7'. Without `details`, the first required question is
    // reported.
    const missing = questionnaire.questions.find(
      ({ id, isRequired }) => isRequired === '1' && !(details as Detail[]).some(({ questionId }) => String(questionId) === id),
    )
    if (missing) refuse(`请完成第${missing.sortOrder}题`)
    sentAnswers(world).push({ by: user.userId, questionnaire: questionnaire.id, at: world.now(), details })
  },
})

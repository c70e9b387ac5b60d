/*
 * Builds questionnaires whose periods are counted in days from the beginning of the simulation, so
 * that they move with it, and keeps a list of answers that starts out empty.
 */
import { addTime, DAY, writeTime } from '../../clock'
import { questionnaires as texts } from '../../data/questionnaires'
import { defineEntity } from '../../world'

export interface Detail { questionId: string, questionType: string, answerText: string, answerValue: string, optionId?: string }
export interface AnswerSet { by: string, questionnaire: string, at: Date, details: Detail[] }

export const questionnaires = defineEntity(world => texts.map((text, place) => {
  const [title, description, from, to, { isRepeat, answered }, questions] = text
  // Ids follow from positions, so reordering the texts changes them. In the second questionnaire,
  // 502, the first question is 50200 and its third option 502002. They stay unique up to 100
  // questions and ten options each.
  const number = 501 + place
  return {
    id: String(number), title, description, createBy: '后勤部',
    startTime: writeTime(addTime(world.began, from * DAY)),
    endTime: writeTime(addTime(world.began, to * DAY)),
    status: '1', isRepeat: isRepeat ? '1' : '0', answered,
    questions: questions.map(([questionType, questionText, { required, options = [], ...more } = {}], index) => ({
      id: String(number * 100 + index), sortOrder: index + 1, questionType, questionText, isRequired: required ? '1' : '0', ...more,
      options: options.map((optionText, option) =>
        ({ id: String((number * 100 + index) * 10 + option), optionText, optionValue: String(option + 1) })),
    })),
  }
}))

export const sentAnswers = defineEntity((): AnswerSet[] => [])

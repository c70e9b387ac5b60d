import { HOUR, writeTime } from '../../clock'
import { questionnaires as texts } from '../../data/questionnaires'
import { defineEntity } from '../../world'

export interface Detail { questionId: string, questionType: string, answerText: string, answerValue: string, optionId?: string }
export interface AnswerSet { by: string, questionnaire: string, at: Date, details: Detail[] }

export const questionnaires = defineEntity('questionnaires', world => texts.map(([title, description, from, to, { isRepeat, answered }, questions], place) => ({
  id: String(501 + place), title, description, createBy: '后勤部',
  startTime: writeTime(new Date(world.began.getTime() + from * 24 * HOUR)),
  endTime: writeTime(new Date(world.began.getTime() + to * 24 * HOUR)),
  status: '1', isRepeat: isRepeat ? '1' : '0', answered,
  questions: questions.map(([questionType, questionText, { required, options = [], ...more } = {}], index) => ({
    id: String((501 + place) * 100 + index), sortOrder: index + 1, questionType, questionText, isRequired: required ? '1' : '0', ...more,
    options: options.map((optionText, option) => ({
      id: String(((501 + place) * 100 + index) * 10 + option),
      optionText,
      optionValue: String(option + 1),
    })),
  })),
})))

export const sentAnswers = defineEntity('answers to questionnaires', (): AnswerSet[] => [])

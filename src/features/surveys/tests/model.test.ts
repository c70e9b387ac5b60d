/*
 * Tests that answers survive the conversion to the format of the back end and back.
 */
import { expect, it } from 'vitest'
import { answersFrom, detailsOf, type Question } from '../model'

/**
 * The ids start at 1 and the values at 0, so mixing them up would fail the test.
 */
const options = ['a', 'b', 'c'].map((optionText, place) => ({ id: String(place + 1), optionText, optionValue: String(place) }))
const questions: Question[] = [
  { id: '1', questionType: 'multiple', options },
  { id: '2', questionType: 'text' },
  { id: '3', questionType: 'rate' },
]

it('options are sent in their own order, but their ids in that of the choice, and unanswered questions are left out', () => {
  // Choosing 3 before 1 gives the optionId 3,1, while the texts a,c and the values 0,2 follow the
  // list of options.
  const details = detailsOf(questions, { 1: ['3', '1'], 2: '', 3: '4' })
  expect(details).toEqual([
    { questionId: '1', questionType: 'multiple', answerText: 'a,c', answerValue: '0,2', optionId: '3,1' },
    { questionId: '3', questionType: 'rate', answerText: '4', answerValue: '4' },
  ])
  // Question 2 doesn't come back, since its empty answer was never among the details.
  expect(answersFrom(details)).toEqual({ 1: ['3', '1'], 3: '4' })
})

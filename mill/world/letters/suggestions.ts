import { addTime, HOUR } from '../../clock'
import { suggestions as texts } from '../../data/suggestions'
import { defineEntity } from '../../world'
import { isDemoAccount, people, type Person } from '../people/people'

interface Answer { writer: Person, at: Date, text: string }

/** A user's suggestion for the app, with the answers to it. */
export interface Suggestion extends Answer {
  id: string
  answers: Answer[]
}

export const isSupport = ({ post }: Person) => post.roleCode === 'SUPPORT_ADMIN'

/** All suggestions for the app, newest first. Most demo accounts have sent one before the simulation begins. */
export const suggestions = defineEntity((world): Suggestion[] => {
  const support = people(world).find(isSupport)!
  const writers = people(world).filter(
    person => isDemoAccount(person) && !['SUPPORT_ADMIN', 'NEW_USER'].includes(person.post.roleCode),
  )
  return writers.map((writer, place) => {
    const [text, answer] = texts[place % texts.length]!
    const at = addTime(world.began, -(5 + place * 19) * HOUR)
    return {
      id: String(43_000 + writers.length - place),
      writer,
      at,
      text,
      answers: answer ? [{ writer: support, at: addTime(at, 4 * HOUR), text: answer }] : [],
    }
  })
})

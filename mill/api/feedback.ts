/*
 * Keeps the users' suggestions for the app together with the answers to them. One read rule
 * decides both what a user finds in the list and what the user may reply to, so writers can answer
 * in their own thread. New suggestions go to the front of the shared list, and pages are cut from
 * it in that order.
 */
import { endpoints, refuse, type SignedInCall } from '../endpoints'
import { pageOf } from '../lists'
import { writingRow } from '../world/letters/letter'
import { isSupport, type Suggestion, suggestions } from '../world/letters/suggestions'
import { avatarOf, type Person, signatureOf } from '../world/people/people'

/**
 * Whether a user may read a suggestion for the app. Support staff read all suggestions of their park, other users
 * only their own.
 */
const mayRead = (user: Person, { writer }: Suggestion) =>
  writer === user || isSupport(user) && writer.factory.parkCode === user.factory.parkCode

const readContent = ({ body }: SignedInCall, least: number) => {
  const text = String(body.content ?? '').trim()
  return text.length < least ? refuse(`内容至少${least}个字`) : text
}

/** The writer's work number. Empty once the writer has closed the account. */
const numberOf = ({ writer }: Suggestion) => writer.hasLeft ? '' : writer.workCode

const suggestionRow = (suggestion: Suggestion) => ({
  id: suggestion.id,
  workCode: numberOf(suggestion),
  title: suggestion.text,
  ...writingRow(suggestion, suggestion.answers.map(({ writer, at, text }) => ({ text, name: writer.name, avatar: avatarOf(writer), at }))),
})

export default endpoints({
  'GET admin/feedback/page': ({ world, user, query: { keyword = '', ...page } }) =>
    pageOf(
      suggestions(world).filter(
        one => mayRead(user, one) && [one.text, signatureOf(one.writer).name, numberOf(one)].some(text => text?.includes(keyword)),
      ),
      page,
      suggestionRow,
    ),

  'POST admin/feedback': call => {
    const { world, user } = call
    // Spaces at the ends don't count, so four letters between spaces are refused.
    const text = readContent(call, 5)
    // The id comes from the length before the insertion: with 2 suggestions stored, the next is
    // 43003. It stays unique only while none are removed.
    suggestions(world).unshift({ id: String(43_001 + suggestions(world).length), writer: user, at: world.now(), text, answers: [] })
  },

  'POST admin/feedback/{id}/reply': call => {
    const { world, user, params } = call
    const suggestion = suggestions(world).find(({ id }) => id === params.id) ?? refuse('反馈不存在')
    if (!mayRead(user, suggestion)) refuse('您不能回复他人的反馈')
    // The text is read before push runs, so a blank reply adds nothing.
    suggestion.answers.push({ writer: user, at: world.now(), text: readContent(call, 1) })
  },
})

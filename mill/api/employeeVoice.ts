/*
 * Takes in letters from employees and shows them, one by one or as a page of the user's own,
 * newest first.
 */
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../lists'
import { letters } from '../world/letters/employeeVoice'
import { isAbout, letterRow, readLetter } from '../world/letters/letter'

export default endpoints({
  'POST hostel/hostelFeedbackApp': call => {
    const { world, body: { infoFiles } } = call
    const answer = '您反映的情况已收到，后勤部已安排人员处理，感谢您的来信。'
    // The id follows from the number of letters: with three stored, the next one gets 51004.
    letters(world).push({ ...readLetter(call, 51_001 + letters(world).length, answer), infoFiles })
  },

  'GET hostel/hostelFeedbackApp/my/page': ({ world, user, query }) => {
    const own = letters(world).filter(letter => letter.writer === user && isAbout(letter, query.keyWord)).reverse()
    return pageOf(own, query, letter => letterRow(world, letter, '后勤部'))
  },

  'GET hostel/hostelFeedbackApp/{id}': ({ world, user, params }) => {
    const letter = letters(world).find(({ id }) => id === params.id) ?? refuse('留言不存在')
    // Besides the writer, a user with at least one permission may read letters from the same park.
    const isForUser = letter.writer === user || (user.permissions?.length && letter.writer.factory.parkCode === user.factory.parkCode)
    if (!isForUser) refuse('您不能查看他人的留言')
    return letterRow(world, letter, '后勤部')
  },
})

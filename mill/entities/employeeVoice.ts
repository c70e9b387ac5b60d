/*
 * Takes letters to the logistics department and shows them with their answers. The world's
 * `letters` list starts with made-up ones, and new ones are appended to it with a standard answer
 * at once. Lists contain the user's own letters; a single one can also be read by users with a
 * permission.
 */
import { readTime } from '../clock'
import { endpoints, refuse } from '../endpoints'
import { pageOf } from '../page'
import { defineEntity } from '../world'
import { daysAgo, isAbout, letterRow, type Letter } from './letters/letter'
import { people } from './people'

/**
 * Title, text and answer of each letter.
 */
const texts = [
  ['宿舍洗衣房的烘干机总是坏', '东区洗衣房两台烘干机坏了一台，下夜班排队要等一个多小时，希望能尽快修好。', '烘干机配件已到，今天下午维修，另外再增加一台，预计下周投入使用。'],
  ['希望食堂夜宵多一些热菜', '夜班吃饭只有面条和馒头，冬天想吃点热菜。', '从下周一起夜宵窗口每天增加两个热菜，欢迎继续提意见。'],
  ['班车晚上少一趟', '二十二点半下班以后最后一趟班车已经走了，能不能晚发二十分钟？', '经与车队协调，末班车改为二十三点发车。'],
  ['感谢宿管阿姨', '上周我发烧，三号楼的宿管阿姨给我送了药和热水，非常感谢。', '已转达您的感谢，也祝您身体健康。'],
] as const

/** What people have written to logistics: everybody who was here has sent one of these some time ago. */
export const letters = defineEntity('letters to logistics', (world): Letter[] => people(world).map((writer, place) => {
  // The texts repeat after four people: places 0 and 4 get the same one.
  const [title, info, answer] = texts[place % texts.length]!
  // The age runs from 3 to 62 days and then starts over. Letters dated before the writer was hired
  // are removed afterwards, which leaves gaps in the ids.
  return { id: String(41_001 + place), writer, at: daysAgo(world, 3 + place % 60), title, info, answer }
}).filter(({ writer, at }) => readTime(writer.hired) < at))

export default endpoints({
  'POST hostel/hostelFeedbackApp': ({ world, user, body: { title, info, infoFiles } }) => {
    if (!String(title ?? '').trim() || !String(info ?? '').trim()) refuse('请填写标题和内容')
    const answer = '您反映的情况已收到，后勤部已安排人员处理，感谢您的来信。'
    // The list just grows here, so its length gives a new id each time: with 200 letters it is
    // 51201.
    letters(world).push({ id: String(51_001 + letters(world).length), writer: user, at: world.now(), title, info, infoFiles, answer })
  },
  'GET hostel/hostelFeedbackApp/my/page': ({ world, user, query }) => {
    // New letters stand at the end, so reversing puts the latest first. `filter` has made a new
    // array, and the stored order stays as it is.
    const own = letters(world).filter(letter => letter.writer === user && isAbout(letter, query.keyWord)).reverse()
    return pageOf(own, query, letter => letterRow(world, letter, '后勤部'))
  },
  'GET hostel/hostelFeedbackApp/{id}': ({ world, user, params }) => {
    const letter = letters(world).find(({ id }) => id === params.id) ?? refuse('留言不存在')
    if (letter.writer !== user && !user.permissions?.length) refuse('您不能查看他人的留言')
    return letterRow(world, letter, '后勤部')
  },
})

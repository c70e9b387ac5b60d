/*
 * Generates letters whose ages spread over 3 to 243 days, marks a few as public and sorts them by
 * time. Place 33 gives 241.23 % 240, so that letter is 4.23 days old.
 */
import { earliestFirst } from '../../clock'
import { defineEntity } from '../../world'
import { generateLetters, type Letter } from './letter'

export interface Mail extends Letter {
  /**
   * Depends on the id, not the list position, so dropped letters shift nothing: 51001 and 51144
   * are public if they exist.
   */
  isPublic: boolean
}

/**
 * Title, letter and answer, in this order. Writers take them in turn.
 */
const texts = [
  ['建议给夜班增加一次加餐', '夜班从晚上十点上到早上十点，中间只有一顿饭。凌晨四五点又累又饿，能不能加一次简单的加餐？', '建议很好。从下个月起，每个夜班凌晨四点在休息室提供热牛奶和馕。感谢您为大家着想。'],
  ['车间淋浴间的水压太小', '下班以后人多，淋浴间的水几乎出不来，很多人只好不洗就回宿舍。', '已安排动力车间增设加压泵，两周内完成。如果之后仍有问题，请再次来信。'],
  ['希望多组织技能比赛', '去年的接头比赛大家都很喜欢，希望今年再办，也让新员工参加。', '今年的技能比赛定在秋季举行，将专门设立新员工组，欢迎报名。'],
  ['子女入学的问题', '我们夫妻都在园区工作，孩子九月份要上小学，不知道公司能不能帮忙联系学校。', '行政部已与附近两所小学沟通，请带上户口本到人事窗口登记，我们逐一协助办理。'],
  ['更衣柜不够用', '换季以后衣服厚，一个小柜子放不下，很多人把外套放在走廊里。', '已采购三百个大号更衣柜，月底前全部更换到位。'],
  ['关于高温补贴', '七月车间温度很高，希望能按时发放高温补贴，并多备一些防暑药品。', '高温补贴随七月工资发放，各车间药箱已补充藿香正气水和盐汽水。'],
] as const

/** Letters from workers to the chairman. Most people have sent one before the simulation begins. A few letters are public. */
export const mails = defineEntity((world): Mail[] => generateLetters(world, 51_001, texts, place => 3 + place * 7.31 % 240)
  .map(letter => ({ ...letter, isPublic: (Number(letter.id) - 51_001) % 143 === 0 }))
  .sort(earliestFirst(({ at }) => at)))

import { defineEntity } from '../../world'
import { generateLetters } from './letter'

const texts = [
  ['宿舍洗衣房的烘干机总是坏', '东区洗衣房两台烘干机坏了一台，下夜班排队要等一个多小时，希望能尽快修好。', '烘干机配件已到，今天下午维修，另外再增加一台，预计下周投入使用。'],
  ['希望食堂夜宵多一些热菜', '夜班吃饭只有面条和馒头，冬天想吃点热菜。', '从下周一起夜宵窗口每天增加两个热菜，欢迎继续提意见。'],
  ['班车晚上少一趟', '二十二点半下班以后最后一趟班车已经走了，能不能晚发二十分钟？', '经与车队协调，末班车改为二十三点发车。'],
  ['感谢宿管阿姨', '上周我发烧，三号楼的宿管阿姨给我送了药和热水，非常感谢。', '已转达您的感谢，也祝您身体健康。'],
] as const

/** Letters from workers to the logistics office. Most people have sent one before the simulation begins. */
export const letters = defineEntity(world => generateLetters(world, 41_001, texts, place => 3 + place % 60))

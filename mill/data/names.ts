/*
 * Makes up a person by drawing the sex first and then one of two naming customs, which together
 * decide the lists that the name comes from.
 */
import type { Random } from '../random'

/**
 * Spreading the string gives one entry per character, so a family name of two characters would
 * fall apart here.
 */
const families = [...'王李张刘陈杨赵黄周吴徐孙马朱胡郭何高林罗郑梁谢宋唐许韩冯邓曹彭曾肖田董潘袁蔡蒋余于杜叶程魏苏吕丁任沈姚卢姜崔钟谭陆汪范金石廖贾夏韦付方白邹孟熊秦邱江尹薛闫段雷侯龙史陶黎贺顾毛郝龚邵万钱严武戴莫孔向汤']
const male = ['伟', '强', '磊', '军', '勇', '杰', '涛', '明', '超', '刚', '建国', '建军', '志强', '国庆', '文博', '海涛', '俊杰', '永强', '晓东', '新民', '振华', '立新', '学军', '鹏飞', '宏伟', '少华', '玉龙', '东升']
const female = ['芳', '娜', '敏', '静', '丽', '艳', '娟', '霞', '秀英', '桂英', '春梅', '晓燕', '玉兰', '红梅', '丽娟', '雪梅', '小红', '海燕', '淑珍', '慧敏', '佳怡', '婷婷', '翠兰', '冬梅', '金凤', '月华', '彩霞', '秋菊']
const uyghurMale = ['艾合买提', '买买提', '吐尔逊', '阿卜杜拉', '阿布都热合曼', '依明', '玉素甫', '卡德尔', '热合曼', '库尔班', '艾尼瓦尔', '亚森', '肉孜', '图尔荪', '伊力亚斯', '阿迪力', '麦麦提江', '努尔麦麦提']
const uyghurFemale = ['阿依古丽', '古丽娜尔', '帕提古丽', '热依汗', '阿米娜', '祖丽皮亚', '布威佐热', '茹仙古丽', '米热古丽', '迪丽努尔', '阿孜古丽', '努尔比耶', '古丽巴哈尔', '海日古丽', '麦合丽耶', '玛依拉']

export function makeName(chance: Random) {
  const woman = chance.chance(0.6)
  if (chance.chance(0.35)) {
    // The second part is the father's name, hence the male list for women too.
    const name = `${chance.pick(woman ? uyghurFemale : uyghurMale)}·${chance.pick(uyghurMale)}`
    return { name, woman, folk: '维吾尔族' }
  }
  return { name: chance.pick(families) + chance.pick(woman ? female : male), woman, folk: '汉族' }
}

import type { Scene } from './photos'

/**
 * Records that mechanics write about a repair, and the scene of the photos. The first line whose pattern matches the
 * description of the fault applies.
 */
const mechanical: [RegExp, Scene, ...string[]][] = [
  [/断头|捻接|单锭|吊锭|粗纱架|锭翼|张力/, 'bobbins', '调整隔距和张力，观察十分钟无异常。', '更换磨损的锭子，重新生头，运转正常。', '校正锭位，断头恢复正常。'],
  [/卡管|空管/, 'bobbins', '取出卡住的纱管，空车试运行三次正常。', '校正导轨，纱管输送正常。'],
  [/落纱|钢领板/, 'bobbins', '复位后重新找正，动作恢复正常。', '更换限位块并调整行程，恢复正常。'],
  [/堵|负压|压差|滤网|棉层|料位/, 'belt', '疏通堵塞处，风压恢复。', '清理积花和滤网，运行正常。'],
  [/缠花|粘层|断条|棉网/, 'belt', '清理缠花，重新生头，观察十分钟无异常。', '清洁罗拉并调整隔距，棉条质量正常。'],
  [/不转|停转|打滑|锭带|异响|风机|跳闸/, 'belt', '更换皮带并调整张力，试车正常。', '轴承损坏，已更换并加注润滑脂。', '紧固松动的螺丝，异响消失。'],
  [/温度|湿度/, 'display', '清洗喷嘴，调节水量，温湿度恢复正常。', '调整新风和回风比例，已恢复到范围内。'],
  [/油|气压/, 'display', '更换密封圈，压力恢复正常。', '补足润滑油，未见渗漏。'],
  [/换筒|换卷|落筒|小车|出包/, 'belt', '调整限位，空车试运行三次正常。', '清除异物，重新对位，恢复运行。'],
  [/磨损|损|断裂|松动|偏差/, 'belt', '更换磨损件并校准，试车正常。', '重新装夹并紧固，检测合格。'],
  [/(?:)/, 'display', '清除故障记录，重新启动后正常。', '重新标定，观察半小时无报警。'],
]

const electrical: [RegExp, ...string[]][] = [
  [/急停/, '急停按钮触点氧化，已更换。', '紧固急停回路端子，复位正常。'],
  [/变频器|过载/, '清理变频器风道，温度恢复正常。', '更换接触器，电流恢复正常。'],
  [/通讯|显示屏/, '重新插接通讯线，信号恢复。', '更换通讯模块，画面恢复正常。'],
  [/(?:)/, '更换接近开关，调整感应距离。', '检查线路，更换损坏的继电器。'],
]

const findByFault = <Line extends [RegExp, ...string[]]>(lines: Line[], fault: string) => lines.find(([words]) => words.test(fault))!

export const sceneOf = (fault: string) => findByFault(mechanical, fault)[1]

/** Functions that return what a worker of each trade might write about the repair of a fault. */
export const recordsOf = {
  mechanic: (fault: string) => findByFault(mechanical, fault).slice(2) as string[],
  electric: (fault: string) => findByFault(electrical, fault).slice(1) as string[],
}

/**
 * Ratings that reporters give to a repair, from 0 (best) to 4; 9 marks a false repair. Ratings with several entries
 * are more frequent.
 */
export const ratings = [
  ...Array.from({ length: 10 }, () => ({ value: 0, remark: '' })),
  { value: 0, remark: '来得很快，谢谢！' },
  ...Array.from({ length: 8 }, () => ({ value: 1, remark: '' })),
  { value: 1, remark: '修完以后一直正常。' },
  { value: 2, remark: '等了一个多小时才有人来。' },
  { value: 3, remark: '没过多久又坏了。' },
  { value: 4, remark: '' },
  { value: 9, remark: '机台根本没有修，还是老样子。' },
]

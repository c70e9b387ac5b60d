/** The repairers of a workshop, and what breaks there. */
export interface Crew {
  department: string
  /** Role codes: the workers, then their foremen, who mend as well. */
  mechanics: string[]
  /** The processes whose machines they mend, each with the dictionary of what people say of broken ones. */
  processes: Record<string, string>
  /** What the machines tell by themselves. */
  alarms: string[]
  /** Faults a shift in one factory, about. */
  faults: number
}

export const crews: Crew[] = [
  {
    department: '细纱车间',
    mechanics: ['XSWXG_USER', 'XSWXDZ_USER', 'XSGDZ_USER'],
    processes: { WP_Spinning: 'FAULT_DESC', WP_TailYarn: 'YARN_FAULT_DESC' },
    alarms: ['断头率过高', '吸棉负压低', '落纱超时', '钢领板位置异常', '粗纱吊锭脱落', '润滑油位低'],
    faults: 42,
  },
  {
    department: '自络车间',
    mechanics: ['ZLWXG_USER', 'ZLGDZ_USER'],
    processes: { WP_Winding: 'WINDING_FAULT_DESC', WP_Package: 'WINDING_FAULT_DESC' },
    alarms: ['单锭红灯超过10分钟', '空管输送堵塞', '负压不足', '落筒小车超时', '气压低'],
    faults: 30,
  },
  {
    department: '并粗车间',
    mechanics: ['BCWXG_USER', 'BCGDZ_USER'],
    processes: {
      WP_Roving: 'ROVING_FAULT_DESC', WP_EndDraw: 'DRAWING_FAULT_DESC', WP_PreDraw: 'DRAWING_FAULT_DESC',
      WP_Combing: 'COMBING_FAULT_DESC', WP_Lap: 'LAP_FAULT_DESC',
    },
    alarms: ['断条停车超过10分钟', '自调匀整超限', '换筒超时', '牵伸缠花', '气压低'],
    faults: 26,
  },
  {
    department: '清梳联车间',
    mechanics: ['QSLWXG_USER', 'QSLGDZ_USER'],
    processes: {
      WP_Card: 'CARDING_FAULT_DESC', WP_BL: 'CLEANING_FAULT_DESC', WP_BP: 'CLEANING_FAULT_DESC', WP_Auxiliary: 'AUXILIARY_FAULT_DESC',
    },
    alarms: ['棉层过薄', '金属探除报警', '滤网压差高', '盖板停转', '棉箱料位低'],
    faults: 24,
  },
  {
    department: '空调工段',
    mechanics: ['KTWXG_USER', 'KTGDZ_USER'],
    processes: { WP_AirConditioner: 'AIR_CONDITIONING_FAULT_DESC' },
    alarms: ['车间湿度超限', '车间温度超限', '水泵停转', '回风压差高'],
    faults: 14,
  },
  {
    department: '皮辊室',
    mechanics: ['PKGDZ_USER'],
    processes: { WP_TopRoller: 'TOP_ROLLER_FAULT_DESC' },
    alarms: ['砂轮电机过载'],
    faults: 6,
  },
]

export const electricians = ['DQWXG_USER', 'ELEFOREMAN_USER']

/** What only an electrician can mend: machines call him at once. */
export const electricAlarms = ['变频器过流', '主电机过载', '急停回路断开', '通讯中断', '传感器信号丢失']

/** What repairers write when they are done. */
export const records = {
  mechanic: [
    '更换锭带并调整张力，试车正常。', '清理缠花，重新生头，观察十分钟无异常。', '轴承损坏，已更换并加注润滑脂。', '紧固松动的螺丝，恢复运行。',
    '调整隔距，断头恢复正常。', '疏通堵塞的吸棉管，负压恢复。', '更换磨损的齿轮，噪音消失。', '更换胶圈，棉条质量正常。',
  ],
  electric: [
    '更换接触器，复位后正常。', '重新插接通讯线，信号恢复。', '更换接近开关，调整感应距离。', '清理变频器风道，温度恢复正常。', '急停按钮触点氧化，已更换。',
  ],
}

/** What reporters say of a repair; 9 that there was none. The more often one stands here, the more often they say it. */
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

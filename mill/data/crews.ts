import { phrases } from './phrases'

/** The repair workers of a workshop, and the faults that happen there. */
export interface Crew {
  department: string
  /** Role codes of the repair workers, followed by those of their foremen, who also repair machines. */
  mechanics: string[]
  /** Faults of the machines that the crew repairs, keyed by process. */
  processes: Record<string, Faults>
  /** Approximate number of faults in a shift, in this workshop of one mill. */
  faults: number
}

/** Descriptions of faults by the people who report them, and names of the alarms that machines raise. */
interface Faults { descriptions: string[], alarms: string[] }

export const crews: Crew[] = [
  {
    department: '细纱车间',
    mechanics: ['XSWXG_USER', 'XSWXDZ_USER', 'XSGDZ_USER'],
    processes: {
      WP_Spinning: { descriptions: phrases.FAULT_DESC, alarms: ['断头率过高', '吸棉负压低', '落纱超时', '钢领板位置异常', '粗纱吊锭脱落', '润滑油位低'] },
      WP_TailYarn: { descriptions: phrases.YARN_FAULT_DESC, alarms: ['空管输送堵塞', '气压低'] },
    },
    faults: 42,
  },
  {
    department: '自络车间',
    mechanics: ['ZLWXG_USER', 'ZLGDZ_USER'],
    processes: {
      WP_Winding: { descriptions: phrases.WINDING_FAULT_DESC, alarms: ['单锭红灯超过10分钟', '空管输送堵塞', '负压不足', '落筒小车超时', '气压低'] },
      WP_Package: { descriptions: ['打包膜断裂', '推包卡住', '包重偏差', '标签打印不清'], alarms: ['打包膜断裂', '输送带停转', '气压低'] },
    },
    faults: 30,
  },
  {
    department: '并粗车间',
    mechanics: ['BCWXG_USER', 'BCGDZ_USER'],
    processes: {
      WP_Roving: { descriptions: phrases.ROVING_FAULT_DESC, alarms: ['断条停车超过10分钟', '落纱超时', '牵伸缠花', '气压低'] },
      WP_EndDraw: { descriptions: phrases.DRAWING_FAULT_DESC, alarms: ['自调匀整超限', '换筒超时', '牵伸缠花', '断条停车超过10分钟'] },
      WP_PreDraw: { descriptions: phrases.DRAWING_FAULT_DESC, alarms: ['自调匀整超限', '换筒超时', '牵伸缠花', '断条停车超过10分钟'] },
      WP_Combing: { descriptions: phrases.COMBING_FAULT_DESC, alarms: ['落棉负压低', '换筒超时', '牵伸缠花'] },
      WP_Lap: { descriptions: phrases.LAP_FAULT_DESC, alarms: ['换卷超时', '牵伸缠花', '气压低'] },
    },
    faults: 26,
  },
  {
    department: '清梳联车间',
    mechanics: ['QSLWXG_USER', 'QSLGDZ_USER'],
    processes: {
      WP_Card: { descriptions: phrases.CARDING_FAULT_DESC, alarms: ['棉层过薄', '盖板停转', '换筒超时', '吸风负压低'] },
      WP_BL: { descriptions: phrases.CLEANING_FAULT_DESC, alarms: ['金属探除报警', '棉箱料位低', '滤网压差高'] },
      WP_BP: { descriptions: phrases.CLEANING_FAULT_DESC, alarms: ['抓棉小车超时', '打手过载'] },
      WP_Auxiliary: { descriptions: phrases.AUXILIARY_FAULT_DESC, alarms: ['滤网压差高', '润滑油位低'] },
    },
    faults: 24,
  },
  {
    department: '空调工段',
    mechanics: ['KTWXG_USER', 'KTGDZ_USER'],
    processes: {
      WP_AirConditioner: { descriptions: phrases.AIR_CONDITIONING_FAULT_DESC, alarms: ['车间湿度超限', '车间温度超限', '水泵停转', '回风压差高'] },
    },
    faults: 14,
  },
  {
    department: '皮辊室',
    mechanics: ['PKGDZ_USER'],
    processes: { WP_TopRoller: { descriptions: phrases.TOP_ROLLER_FAULT_DESC, alarms: ['砂轮电机过载'] } },
    faults: 6,
  },
]

export const electricians = ['DQWXG_USER', 'ELEFOREMAN_USER']

/** Alarms that only electricians can deal with. Their repair tasks don't go to a mechanic first. */
export const electricAlarms = ['变频器过流', '主电机过载', '急停回路断开', '通讯中断', '传感器信号丢失']

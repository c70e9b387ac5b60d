/** The kinds of care: 1 care of parts, 2 replacement of parts, 3 lubrication. */
export type CareType = 1 | 2 | 3
export const careTypes: Record<CareType, string> = { 1: '部保', 2: '专件更换', 3: '设备润滑' }

export interface CareItem { name: string, type: CareType }

/** The workers who care for the machines of a workshop, and the work that they do. */
export interface CareCrew {
  department: string
  /** Role codes of the workers who do the care. The first two roles do most of it. */
  carers: string[]
  /**
   * Care that is done while a machine stands still for its wiping, keyed by process. The first item is due at every
   * wiping, the others only now and then.
   */
  items: Record<string, CareItem[]>
  /** Care that is done while the machine runs. It is due on each machine every `days` days. */
  running: { process: string, item: CareItem, days: number }
}

const parts = (...names: string[]) => names.map((name): CareItem => ({ name, type: 1 }))
const replaced = (...names: string[]) => names.map((name): CareItem => ({ name, type: 2 }))
const oiled = (...names: string[]) => names.map((name): CareItem => ({ name, type: 3 }))

export const careCrews: CareCrew[] = [
  {
    department: '细纱车间',
    carers: ['XSUPKEEP_USER', 'XSWXG_USER', 'XSWXDZ_USER'],
    items: { WP_Spinning: [...parts('牵伸部位保养'), ...replaced('更换上皮圈', '更换钢丝圈', '更换锭带'), ...oiled('罗拉轴承加油', '车头齿轮加油'), ...parts('卷捻部位保养')] },
    running: { process: 'WP_Spinning', item: { name: '吸棉风机轴承加油', type: 3 }, days: 60 },
  },
  {
    department: '自络车间',
    carers: ['ZLWXG_USER'],
    items: { WP_Winding: parts('单锭清洁保养', '捻接器保养', '槽筒保养', '张力装置保养') },
    running: { process: 'WP_Winding', item: { name: '气路检查保养', type: 1 }, days: 40 },
  },
  {
    department: '并粗车间',
    carers: ['BCWXG_USER'],
    items: {
      WP_Roving: [...parts('牵伸部位保养'), ...oiled('锭翼轴承加油'), ...replaced('更换粗纱皮圈')],
      WP_TailYarn: [...parts('输送部位保养'), ...oiled('传动链条加油')],
      WP_EndDraw: [...parts('牵伸部位保养'), ...oiled('罗拉轴承加油'), ...replaced('更换胶辊')],
      WP_PreDraw: [...parts('牵伸部位保养'), ...oiled('罗拉轴承加油'), ...replaced('更换胶辊')],
      WP_Combing: [...parts('锡林部位保养'), ...replaced('更换顶梳'), ...oiled('分离罗拉加油')],
      WP_Lap: [...parts('成卷部位保养'), ...oiled('紧压罗拉加油')],
    },
    running: { process: 'WP_EndDraw', item: { name: '车尾减速箱加油', type: 3 }, days: 20 },
  },
  {
    department: '清梳联车间',
    carers: ['QSLWXG_USER'],
    items: {
      WP_Card: [...parts('盖板部位保养'), ...replaced('更换刺辊针布'), ...oiled('道夫轴承加油')],
      WP_BL: [...parts('打手部位保养'), ...oiled('输棉风机加油')],
      WP_Auxiliary: [...parts('滤网部位保养'), ...oiled('主轴加油')],
    },
    running: { process: 'WP_Card', item: { name: '条筒底盘加油', type: 3 }, days: 30 },
  },
  {
    department: '空调工段',
    carers: ['KTWXG_USER'],
    items: { WP_AirConditioner: parts('喷淋室保养', '回风过滤网保养', '风机皮带保养') },
    running: { process: 'WP_AirConditioner', item: { name: '水泵检查保养', type: 1 }, days: 12 },
  },
]

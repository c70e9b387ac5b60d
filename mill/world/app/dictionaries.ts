/*
 * Builds the lists of choices, each under its type name, as entries of a value and a label. Values
 * come from the position of a label, from explicit keys or from the process codes. Labels kept in
 * the data modules are turned into entries here when the module loads.
 */
import { phrases } from '../../data/phrases'
import { reasons } from '../../data/requests'
import { roomTypes } from '../dormitory/estate'
import { processes } from '../machines/processes'

/** Creates dictionary entries with the values 1, 2, 3 …, in the order of the labels. */
const counted = (...labels: string[]) => labels.map((label, place) => ({ value: String(place + 1), label }))
/**
 * For codes that have gaps or aren't numbers: `FLOW_STATUS` goes from 2 to 4, which `counted`
 * can't express. Numeric keys become strings, so 0 gives the value '0'.
 */
const pairs = (entries: Record<string, string>) => Object.entries(entries).map(([value, label]) => ({ value, label }))

/**
 * In counted lists the order is part of the data. A label inserted before '差旅' in `check_in_type`
 * would change its value from '2' to '3'. The phrases are spread last, so a type of the same name
 * there replaces the one above.
 */
export const dictionaries: Record<string, { value: string, label: string }[]> = {
  process_type: processes.map(({ code, name }) => ({ value: code, label: `${name}工序` })),
  Job_Classification: pairs({
    Operate: '挡车工', Mechanical: '责任机修', Electrical: '电气维修工', Wiping: '揩车', WipingWorker: '揩车工',
    Upkeep: '保全', Doffing: '换段工', Pushing: '推纱工', Cleaning: '清洁工',
  }),

  // Dictionaries for attendance and approvals
  work_mode: counted('上班', '下班'),
  CARD_BUSI_STATUS: counted('迟到', '早退', '未打卡', '旷工'),
  FLOW_STATUS: pairs({ 0: '未提交', 1: '审批中', 2: '已完成', 4: '已撤销', 9: '已驳回' }),
  REASON_CONTENT: counted(...reasons.punch.onBusiness),
  REASON_CONTENT_PRIVATE: counted(...reasons.punch.private),

  // Dictionaries for the dormitories
  fault_type: counted('水电', '门窗', '空调', '家具', '卫浴', '网络', '其他'),
  damage_type: counted('自然损坏', '人为损坏'),
  public_damage_type: counted('自然损坏', '人为损坏', '不明原因'),
  public_area_type: counted('楼道', '洗衣房', '浴室', '食堂', '运动场', '道路'),
  check_in_type: counted('长期', '差旅'),
  check_out_type: counted('长期住宿退房', '差旅退房', '离职退房'),
  HOSTEL_ROOM_TYPE: counted(...roomTypes),
  HOSTEL_CHECK_IN_APPROVAL_STATUS: pairs({ 0: '未提交', 1: '审批中', 2: '已通过', 3: '已驳回', 4: '已撤回', 5: '已办理' }),
  hostel_inspect_plan_type: counted('公寓巡检', '公共区域巡检', '消防巡检'),
  hostel_inspect_result_level: counted('优秀', '合格', '不合格'),
  meal_card_recharge_pay_type: counted('微信', '支付宝', '现金', '工资代扣'),
  hydropower_recharge_pay_type: counted('微信', '支付宝', '现金', '工资代扣'),

  ...Object.fromEntries(Object.entries(phrases).map(([type, labels]) => [type, counted(...labels)])),
}

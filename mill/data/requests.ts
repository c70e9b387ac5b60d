/** What people write when they ask for something, and when they decide on it. */
export const leaveTypes = ['事假', '病假', '年休假', '婚假', '丧假', '产假', '工伤假']

export const reasons = {
  leave: ['家中老人生病需要照顾', '孩子开家长会', '身体不适去医院检查', '回老家办理证件', '参加亲戚婚礼'],
  punch: { onBusiness: ['外出培训', '外出办事', '打卡机故障', '参加会议', '支援其他车间'], private: ['忘记打卡', '身体不适', '家中有事', '交通延误'] },
  output: ['落纱后计数器未清零', '换品种时产量未计入', '断电后数据丢失', '称重数据未上传'],
  room: {
    P004: ['新入职需要住宿', '离家较远，申请住宿'],
    P006: ['已在市区租房，申请退宿', '回家照顾老人，不再住宿'],
    P009: ['想与同班组同事同住', '房间靠近锅炉房，夜班休息不好'],
  },
}

export const opinions = { agreed: ['同意', '情况属实', '已核实，同意'], refused: ['与排班不符，请核对后重新提交', '情况不属实', '请补充说明'] }

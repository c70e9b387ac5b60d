/** Common descriptions of faults, which the app offers to users. Keyed by the code of their dictionary. */
export const phrases = {
  FAULT_DESC: ['断头多', '吹吸风机不转', '锭带断裂', '车头异响', '钢领板不升降', '落纱卡管', '粗纱架不转', '显示屏故障', '急停失灵'],
  WINDING_FAULT_DESC: ['捻接不良', '单锭不工作', '小车故障', '槽筒磨损', '电清报警', '空管不落', '负压不足'],
  ROVING_FAULT_DESC: ['锭翼碰撞', '张力不稳', '落纱故障', '牵伸罗拉缠花', '断条不停车', '车头异响'],
  DRAWING_FAULT_DESC: ['换筒故障', '喇叭口堵塞', '罗拉缠花', '自调匀整报警', '断条不停车'],
  COMBING_FAULT_DESC: ['锡林毛刷不转', '分离罗拉缠花', '顶梳损坏', '落棉吸风堵塞'],
  CARDING_FAULT_DESC: ['盖板断裂', '道夫缠花', '棉网破洞', '换筒故障', '针布损伤', '吸风堵塞'],
  LAP_FAULT_DESC: ['换卷故障', '棉卷粘层', '紧压罗拉异响'],
  CLEANING_FAULT_DESC: ['堵棉', '打手异响', '风机跳闸', '皮带打滑', '火星报警'],
  PACKAGE_FAULT_DESC: ['封膜破损', '输送带跑偏', '称重不准', '标签不打印'],
  AUXILIARY_FAULT_DESC: ['滤网堵塞', '打包机不出包', '油压不足', '风机异响'],
  YARN_FAULT_DESC: ['卡管', '刀片磨损', '传送带停转'],
  TOP_ROLLER_FAULT_DESC: ['砂轮磨损', '夹具松动', '尺寸偏差'],
  AIR_CONDITIONING_FAULT_DESC: ['温度过高', '湿度不足', '水泵不转', '风机异响', '喷嘴堵塞'],
}

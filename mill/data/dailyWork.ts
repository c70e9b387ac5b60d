/** Descriptions of the work that all-round workers did, keyed by the process in which they helped. */
export const dailyWork: Record<string, string[]> = {
  WP_Spinning: ['协助接头，处理空锭', '顶岗看台，换粗纱', '清洁车头车尾，整理空管', '协助落纱，处理断头'],
  WP_Winding: ['顶岗看台，处理红灯锭', '整理回丝，清洁槽筒', '协助换批，更换纸管'],
  WP_Roving: ['协助落纱、生头', '顶岗看台，处理断条'],
  WP_EndDraw: ['协助换筒，清洁胶辊'],
  WP_Card: ['协助换筒，清理车肚', '清洁滤网，整理条筒'],
  WP_Package: ['协助打包、贴标签', '整理成品库位'],
}

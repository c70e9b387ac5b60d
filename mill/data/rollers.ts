/** Faults that workers find at rollers, keyed by process. */
export const rollerFaults: Record<string, string[]> = {
  WP_Spinning: ['皮辊表面中凹，更换2只', '皮辊缠花，已清理', '前皮辊轴承发热', '皮辊偏心，条干恶化', '皮辊表面有划痕', '摇架加压不足，皮辊打滑'],
  WP_Roving: ['皮辊缠花严重', '皮辊表面老化发亮', '皮辊轴承缺油', '皮辊直径差异超标'],
  WP_EndDraw: ['皮辊跳动', '皮辊表面有裂纹，已更换', '皮辊缠花'],
  WP_PreDraw: ['皮辊压痕', '皮辊缠花', '皮辊轴承异响'],
  WP_Combing: ['分离皮辊磨损', '分离皮辊缠花'],
}

/**
 * The two types of rollers on a spinning frame, 1 drafting rollers and 2 guide rollers: diameter when new in
 * millimetres, and number on a frame.
 */
export const rollerTypes: Record<string, { diameter: number, count: number }> = {
  1: { diameter: 30, count: 504 },
  2: { diameter: 34, count: 48 },
}

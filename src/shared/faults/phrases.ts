/** The dictionaries of common faults, by work process. A process is recognised by its code or by its name. */
const kinds: [codes: string, names: RegExp, dictionary?: string][] = [
  ['WP_Spinning', /细纱/, 'FAULT_DESC'],
  ['WP_Winding', /络筒/, 'WINDING_FAULT_DESC'],
  ['WP_Roving', /粗纱/, 'ROVING_FAULT_DESC'],
  ['WP_PreDraw WP_EndDraw', /预并|末并/, 'DRAWING_FAULT_DESC'],
  ['WP_Combing', /^精梳(工序)?$/, 'COMBING_FAULT_DESC'],
  ['WP_Card', /^梳棉(工序)?$/, 'CARDING_FAULT_DESC'],
  ['WP_Lap', /^条并卷(工序)?$/, 'LAP_FAULT_DESC'],
  ['WP_BL', /^清花(工序)?$/, 'CLEANING_FAULT_DESC'],
  ['WP_Auxiliary', /^辅机设备(工序)?$/, 'AUXILIARY_FAULT_DESC'],
  ['WP_TailYarn', /^尾纱机$/, 'YARN_FAULT_DESC'],
  ['WP_TopRoller', /^皮辊复磨机$/, 'TOP_ROLLER_FAULT_DESC'],
  ['WP_AirConditioner', /^空调$/, 'AIR_CONDITIONING_FAULT_DESC'],
  ['WP_Package', /打包/, 'PACKAGE_FAULT_DESC'],
  ['WP_BP', /^抓棉(工序)?$/],
]

/**
 * The first matching entry wins. Codes must match whole: "WP_EndDraw" finds the drawing entry,
 * "WP_End" finds none. Patterns without anchors also match longer names, while "精梳工序" matches its
 * anchored pattern and "精梳机" doesn't. An empty process matches nothing.
 */
const kindOf = (process: string) => kinds.find(([codes, names]) => codes.split(' ').includes(process) || names.test(process))

/**
 * Also true for "WP_BP", which has no dictionary.
 */
export const canBeReported = (process: string) => !!kindOf(process)
/**
 * Undefined for an unknown process as well as for one without a dictionary, so it can't replace
 * `canBeReported`.
 */
export const phrasesFor = (process: string) => kindOf(process)?.[2]

import { asSent, t, type TextKey } from '@/texts'

const names: Partial<Record<string, TextKey>> = asSent({
  细纱: 'process.WP_Spinning',
  络筒: 'process.WP_Winding',
  打包: 'process.WP_Package',
  粗纱: 'process.WP_Roving',
  末并: 'process.WP_EndDraw',
  预并: 'process.WP_PreDraw',
  精梳: 'process.WP_Combing',
  条并卷: 'process.WP_Lap',
  梳棉: 'process.WP_Card',
  清花: 'process.WP_BL',
  抓棉: 'process.WP_BP',
  辅机设备: 'machine.WP_Auxiliary',
  空调: 'home_energy.kongtiao',
  空压机: 'fault_module.airCompressor',
  尾纱机: 'home_energy.weishachuli',
  皮辊复磨机: 'fault_module.rollerGrinder',
  其他: 'fault_module.other',
})

/** The name of a process or plant in the user's language. In Chinese it stays as the back end sends it. */
export function processText(sent: string | null | undefined): string | undefined {
  const whole = sent?.trim() || undefined
  const name = whole?.replace(/工序$/, '')
  const text = name && names[name] ? t(names[name]) : name
  return text === name ? whole : text
}

/** The name of a process in the user's language, found by its code. */
export function nameOfProcess({ code, label }: { code?: string, label: string }) {
  const key = `process.${code}` as TextKey
  const text = t(key)
  return text === key ? processText(label) ?? '' : text
}

import type { RoleCode } from '@/core'

/** The head of the home has seven lines in the background. Returns the SVG path of line number `n`. */
type Drawing = (n: number) => string

const yarn: Drawing = n => `M0 ${190 + n * 12}C210 ${60 + n * 26} 430 ${330 - n * 8} 750 ${70 + n * 18}`
const cloth: Drawing = n => n % 2
  ? `M${n * 105} 0C${n * 105 + 60} 100 ${n * 105 - 60} 200 ${n * 105} 300`
  : `M0 ${n * 40}C250 ${n * 40 - 50} 500 ${n * 40 + 50} 750 ${n * 40}`
const strand: Drawing = n => `M0 ${n * 40}C300 ${n * 40} 250 150 375 150S450 ${320 - n * 40} 750 ${320 - n * 40}`
const roofs: Drawing = n => `M0 ${90 + n * 26}L187 ${30 + n * 26} 375 ${90 + n * 26} 562 ${30 + n * 26} 750 ${90 + n * 26}`
const wheel: Drawing = n => `M${520 - n * 34} 150a${n * 34} ${n * 34} 0 1 0 ${n * 68} 0a${n * 34} ${n * 34} 0 1 0 ${-n * 68} 0`
const cone: Drawing = n => `M0 ${n * 60 - 90}L750 ${390 - n * 60}`

const drawings: Partial<Record<RoleCode, Drawing>> = {
  XSZZ_USER: cloth,
  YQZ_USER: cloth,
  YYCZ_USER: cloth,
  SCZG_USER: cloth,
  XSKCZZ_USER: cloth,
  ZLZZ_USER: cloth,
  BCZZ_USER: cloth,
  YZBZ_USER: strand,
  XSCOACH_USER: strand,
  SUPPORT_ADMIN: roofs,
  XSUPKEEP_USER: wheel,
  ZLCOACH_USER: cone,
}

/** Returns the lines in the background of a role's home. Most roles have the same lines, which look like yarn. */
export const getDrawing = (role: RoleCode | null) => (role && drawings[role]) ?? yarn

import { nameOfProcess } from '@/kit'

/** "细纱", and nothing for a code that the catalogs don't know. */
export const processName = (code: string | null | undefined) => nameOfProcess({ code: code ?? '', label: '' })

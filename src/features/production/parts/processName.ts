import { nameOfProcess } from '@/kit'

/** Returns the name of a work process, such as "细纱", or an empty text if the code is unknown. */
export const processName = (code: string | null | undefined) => nameOfProcess({ code: code ?? '', label: '' })

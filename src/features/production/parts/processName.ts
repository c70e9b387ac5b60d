import { nameOfProcess } from '@/kit'

/** The name of a process, such as "细纱"; empty if the catalogs don't know the code. */
export const processName = (code: string | null | undefined) => nameOfProcess({ code: code ?? '', label: '' })

import { definePage } from '@/core'

export const punchCorrection = definePage('mod/checkin/checkinApplication', { title: 'checkin_module.checkinApplication' })

import { useLoad, useProcessTabs, type ProcessOptions } from '@/kit'
import { asSent } from '@/texts'
import { getWorkProcedures } from '../api'

/**
 * Tabs for the work processes in which faults are reported. Spinning is selected at first.
 *
 *     const process = useTaskProcesses({ first: useViewer().leads, counts: () => load.data?.counts })
 *     key: () => shift.params && process.params && { ...shift.params, ...process.params }
 */
export const useTaskProcesses = ({ first, ...options }: Omit<ProcessOptions, 'from'>) =>
  useProcessTabs({ from: useLoad({ load: getWorkProcedures, empty: [] }), first: first ?? asSent('细纱'), ...options }).tabs

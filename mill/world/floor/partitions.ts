import type { Machine } from '../machines/machines'

export const partitions = ['一区', '二区', '三区']
const framesOfPartition = 40

/** Index in `partitions` of the zone in which a frame stands. */
export const partitionOf = ({ machineNo }: Machine) => Math.floor((Number(machineNo) - 1) / framesOfPartition)

import type { Machine } from '../machines/machines'

export const partitions = ['一区', '二区', '三区']
const framesOfPartition = 40

/** The zone of the spinning workshop in which a frame stands, from 0. */
export const partitionOf = ({ machineNo }: Machine) => Math.floor((Number(machineNo) - 1) / framesOfPartition)

import bronze from './pictures/qingtong.svg'
import silver from './pictures/baiyin.svg'
import gold from './pictures/huangjin.svg'
import platinum from './pictures/bojin.svg'
import diamond from './pictures/zuanshi.svg'
import star from './pictures/zzxy.svg'

/** The medals of the levels 1 to 6. */
export const levelMedals: Partial<Record<number, string>> = { 1: bronze, 2: silver, 3: gold, 4: platinum, 5: diamond, 6: star }

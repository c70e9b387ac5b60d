import '@/home/home'
import '@/home/routes'
import { defineHomeSections } from '@/home/sections'

const load = () => import('./HomeSample.vue')

defineHomeSections({
  HomeFineSpinningBreak: { load, props: { title: '细纱断头', rows: 5 } },
  HomeAlarmList: { load, props: { title: '机器报警', rows: 2 } },
  HomeHandOver: { load, props: { title: '揩车交接', rows: 0 } },
})

/*
 * Switches Vant's controls to Uyghur by laying the translated texts over the Chinese ones. The
 * module is imported on demand, so its styles load only with it.
 */
import { Locale as Controls } from 'vant'
import chineseControls from 'vant/es/locale/lang/zh-CN'
import './uyghur.css'

type ControlTexts = typeof chineseControls

/**
 * The merge with the Chinese texts is shallow, so a nested group such as vanCalendar replaces its
 * counterpart whole and must be complete.
 */
const uyghurControls: Partial<ControlTexts> = {
  save: 'ساقلاش',
  clear: 'تازىلاش',
  cancel: 'بىكار قىلىش',
  confirm: 'جەزملەش',
  delete: 'ئۆچۈرۈش',
  loading: 'يۈكلىنىۋاتىدۇ...',
  vanCalendar: {
    start: 'باشلا',
    end: 'ئاخىرلاش',
    title: 'چېسلا تاللاش',
    weekdays: ['ي', 'د', 'س', 'چ', 'پ', 'ج', 'ش'],
    monthTitle: (year, month) => `${year}يىل ${month}ئاي`,
    rangePrompt: days => `تاللىغان كۈن سانى ${days} كۈندىن ئېشىپ كەتمىسۇن`,
  },
  vanCascader: { select: 'تاللاڭ' },
  vanPagination: { prev: 'ئالدىنقى بەت', next: 'كېيىنكى بەت' },
  vanPullRefresh: { pulling: 'تۆۋەنگە تارتىپ يېڭىلاش', loosing: 'قويۇپ بېرىپ يېڭىلاش' },
}

/** The texts of Vant, the component library. Those that no page shows stay Chinese. */
export const speakUyghur = () => Controls.use('ug-CN', { ...chineseControls, ...uyghurControls })

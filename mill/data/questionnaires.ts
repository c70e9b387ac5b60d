/**
 * Holds surveys as nested tuples, where position gives the meaning: a survey ends in its
 * questions, and a question is a type, a text and optional settings. Since `type` is a plain
 * string, the compiler doesn't notice settings that don't fit it. Days -100 to -70 make a survey
 * that is over before the simulation starts.
 */
type Question = [
  type: string,
  text: string,
  more?: {
    required?: boolean
    /**
     * The choices of `single` and `multiple` questions, which the other types leave out.
     */
    options?: string[]
    placeholder?: string
    maxLength?: number
    /**
     * 0 is a real limit, as in 0 to 7 dinners a week, and differs from a missing one.
     */
    minValue?: number
    maxValue?: number
    rateMax?: number
  },
]

/**
 * Surveys of the logistics office: title, description, first and last day (counted from the start of the simulation),
 * options, questions.
 */
export const questionnaires: [string, string, number, number, { isRepeat?: boolean, answered?: boolean }, Question[]][] = [
  ['食堂满意度调查', '您的意见会用在下个月的菜单里，填写约两分钟。', -5, 12, {}, [
    ['single', '您最常在哪个食堂就餐？', { required: true, options: ['一食堂', '二食堂', '东区餐厅'] }],
    ['multiple', '您希望增加哪些菜？', { required: true, options: ['面食', '凉菜', '汤类', '水果'] }],
    ['rate', '请为饭菜口味打分', { required: true, rateMax: 5 }],
    ['number', '您每周在食堂吃几次晚餐？', { minValue: 0, maxValue: 7, placeholder: '请输入次数' }],
    ['date', '您最近一次在食堂就餐是哪一天？'],
    ['text', '您最喜欢的一道菜', { maxLength: 50 }],
    ['textarea', '其他建议', { maxLength: 300 }],
  ]],
  ['宿舍热水使用反馈', '每次发现热水异常都可以填写。', -40, 60, { isRepeat: true, answered: true }, [
    ['single', '热水温度如何？', { required: true, options: ['正常', '偏凉', '没有热水'] }],
    ['textarea', '请说明楼栋和时间', { required: true, maxLength: 200 }],
  ]],
  ['班车时间意见征集', '', -30, 5, { answered: true }, [
    ['single', '您希望晚班班车几点发车？', { required: true, options: ['22:40', '23:00', '23:20'] }],
    ['text', '您在哪一站上车？', { required: true }],
  ]],
  ['春季文体活动报名意向', '感谢参与，统计已经结束。', -100, -70, {}, [
    ['multiple', '您想参加哪些活动？', { required: true, options: ['篮球赛', '拔河', '麦西来甫', '象棋'] }],
  ]],
]

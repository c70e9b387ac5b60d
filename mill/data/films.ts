/**
 * The scenes of the films in the app. Each scene has a film file such as `mill/samples/film-joint.webm`, and three
 * cover pictures, `film-joint-1.jpg` to `film-joint-3.jpg`. `by` is the post of the person who uploads the film.
 */
export const scenes = {
  joint: { process: 'WP_Spinning', type: '操作技能', device: '主机', by: '细纱教练' },
  doff: { process: 'WP_Spinning', type: '操作技能', device: '主机', by: '细纱教练' },
  traveller: { process: 'WP_Spinning', type: '设备维护', device: '主机', by: '细纱工段长' },
  fire: { process: 'WP_Auxiliary', type: '安全消防', device: '辅机', by: '运转班长' },
  wiping: { process: 'WP_Combing', type: '清洁保养', device: '主机', by: '并粗教练' },
  winder: { process: 'WP_Winding', type: '操作技能', device: '主机', by: '自络教练' },
  can: { process: 'WP_Card', type: '操作技能', device: '辅机', by: '清梳联教练' },
  round: { process: 'WP_Roving', type: '现场管理', device: '主机', by: '并粗教练' },
} as const
export type Scene = keyof typeof scenes

export const brands = ['恒锭', '天山机械', '锦河']

interface Subject {
  scene: Scene
  /** Name of the course to which the films belong, if there is one. */
  course?: string
  /** The field that numbers the films of a course, and the difference between two successive numbers. */
  numbers?: [field: 'orderNum' | 'episodeNo', step: number]
  films: string[]
}

/** Films and courses in the app, newest first. */
export const subjects: Subject[] = [
  { scene: 'joint', films: ['十秒接好一个头'] },
  { scene: 'doff', films: ['落纱前先看这三处'] },
  {
    scene: 'joint', course: '细纱接头从零到熟练', numbers: ['orderNum', 1],
    films: ['认识纱路', '停锭的手势', '拔管与找头', '引纱长度', '插管不晃动', '挂好钢丝圈', '绕过导纱钩', '靠近罗拉的角度', '接头为什么打滑', '一次接成的力度', '连续断头怎么办', '接头质量自查', '一分钟考核演示'],
  },
  { scene: 'fire', films: ['听到火警先做什么'] },
  { scene: 'winder', films: ['槽筒缠纱的处理'] },
  { scene: 'round', films: ['新巡回路线怎么走'] },
  { scene: 'round', course: '巡回检查标准路线', numbers: ['episodeNo', 2], films: ['接班先看一遍', '断头与飞花', '交班前的复查'] },
  { scene: 'can', films: ['换筒时条子不要拖地'] },
  { scene: 'traveller', films: ['听声音判断钢丝圈磨损'] },
  { scene: 'wiping', films: ['揩车工具摆放'] },
  { scene: 'winder', course: '自动捻接器的使用', numbers: ['orderNum', 1], films: ['捻接器的结构', '清洁气路', '调整捻接强力', '常见报警的处理'] },
  { scene: 'joint', films: ['左手接头练习', '戴手套怎样接头'] },
  { scene: 'wiping', course: '精梳机揩车全过程', films: ['挂牌停车', '车头部分', '牵伸部分', '复查与交车'] },
  { scene: 'round', films: ['夜班巡回要点', '断头集中时先看哪里'] },
  { scene: 'fire', course: '车间消防演练', numbers: ['orderNum', 1], films: ['灭火器的检查', '灭火器的使用', '疏散路线', '滤尘室火情处理'] },
  { scene: 'can', films: ['满筒推送要靠右', '条筒脚轮的清理'] },
  { scene: 'doff', films: ['空管有毛刺要挑出来', '落纱小车的停放'] },
  { scene: 'can', course: '梳棉换筒与运输', numbers: ['orderNum', 1], films: ['自动换筒', '人工换筒', '运输与存放'] },
  { scene: 'winder', films: ['筒子成形不良的原因', '空管方向不要放反'] },
  { scene: 'wiping', films: ['罗拉颈的清洁', '吸风口的清洁', '车底的清洁'] },
  { scene: 'round', films: ['五种手势代替喊话', '交接班看什么'] },
  { scene: 'fire', films: ['电柜冒烟怎么办', '消防通道为什么不能放条筒'] },
  { scene: 'joint', films: ['老师傅的接头手法'] },
  { scene: 'traveller', course: '钢丝圈更换', numbers: ['orderNum', 1], films: ['什么时候该换', '更换的手法', '换后的张力检查'] },
]

export const emptyCourse = '新员工入职第一课'

export const introductions = ['动作分解讲解，看完请在机台旁练习三遍。', '按标准操作法拍摄，慢动作看手的位置。', '这是大家问得最多的问题，一次讲清楚。', '注意安全：先停锭，再动手。', '']

export const remarks = [
  '看懂了，明天上机试试', '师傅讲得很清楚👍', '我的纱总是打滑，是角度不对吗？', '慢放两遍就会了', '手套会不会影响手感？', '这个方法比以前快多了', '希望多拍一些这样的视频',
  '夜班也能看，真方便', '力度要怎么掌握？', '学到了', '请问断头多的时候先接哪一个？', '我们组今天就按这个练',
]
export const answers = ['手腕放低一点，再试试', '先停锭，不要着急', '明天早上我到你的机台旁边看一下', '薄手套没有问题', '谢谢，多练习就好']

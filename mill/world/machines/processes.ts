export interface Process {
  id: string
  code: string
  /** Name of the process without the ending 工序. */
  name: string
  value: number
  /** Name of the machines that do this process. */
  machine: string
  /** Number of these machines in each mill. */
  machines: number
}

/** The work processes of a mill. Their ids are the same in all mills. */
export const processes: Process[] = [
  { value: 2, code: 'WP_Spinning', name: '细纱', machine: '细纱机', machines: 120, id: '21A9371F-2678-D569-7541-3A0C03874DD7' },
  { value: 1, code: 'WP_Winding', name: '络筒', machine: '络筒机', machines: 40, id: '4903C9E1-AC49-5277-84DE-3A0C038776E5' },
  { value: 6, code: 'WP_Package', name: '打包', machine: '打包机', machines: 3, id: '63ADB37B-79ED-D8FC-5EB6-3A0D398B4E3E' },
  { value: 3, code: 'WP_Roving', name: '粗纱', machine: '粗纱机', machines: 24, id: 'FE65C548-556D-ECBA-6EC0-3A0C0387141D' },
  { value: 4, code: 'WP_EndDraw', name: '末并', machine: '末并机', machines: 20, id: 'C3CD81B6-C3B6-EE15-0563-3A0C0386D8DB' },
  { value: 5, code: 'WP_PreDraw', name: '预并', machine: '预并机', machines: 12, id: 'EA30827A-22AF-43AD-00E3-3A0C0386A262' },
  { value: 7, code: 'WP_Combing', name: '精梳', machine: '精梳机', machines: 16, id: '5B0D7C0E-6F1A-4D7E-9B52-3A0C0386C1F4' },
  { value: 8, code: 'WP_Lap', name: '条并卷', machine: '条并卷机', machines: 4, id: '0F4E21D3-98C7-41B6-8A3D-3A0C0386B7A9' },
  { value: 9, code: 'WP_Card', name: '梳棉', machine: '梳棉机', machines: 60, id: '86552701-3851-2E25-8345-3A0C0386872D' },
  { value: 10, code: 'WP_BL', name: '清花', machine: '清花机', machines: 8, id: '182FB3E0-97B9-B947-80F5-3A0C03866ABA' },
  { value: 11, code: 'WP_BP', name: '抓棉', machine: '抓棉机', machines: 4, id: 'D2C8A6B1-3E5F-4F09-A1C7-3A0C038652E8' },
  { value: 12, code: 'WP_Auxiliary', name: '辅机设备', machine: '除尘打包机', machines: 6, id: '7A9E54C2-D018-4C3B-B6F4-3A0D398B61D5' },
]

/** Plants that serve the production, such as air conditioning. Many lists treat them as processes. */
export const plants: Process[] = [
  { value: 0, code: 'WP_AirConditioner', name: '空调', machine: '空调机组', machines: 12, id: 'A98A4838-B09E-4428-B41A-6E385160708E' },
  { value: 0, code: 'WP_Compressor', name: '空压', machine: '空压机', machines: 6, id: 'air_compressor' },
  { value: 0, code: 'WP_TailYarn', name: '尾纱机', machine: '尾纱机', machines: 4, id: 'WP_TailYarn' },
  { value: 0, code: 'WP_TopRoller', name: '皮辊复磨机', machine: '皮辊复磨机', machines: 2, id: 'WP_TopRoller' },
]

export const allProcesses = [...processes, ...plants]

/** The name of a process in lists of machines and tasks, such as "细纱工序". Plants appear without the ending. */
export const workProcedureNameOf = ({ value, name }: Process) => value ? `${name}工序` : name

/*
 * Describes the quality figures of each process by key, title and unit, for the table of a shift
 * and for the trend charts. The definitions sit inside a function, so their texts are looked up at
 * each call and not once on import. Both exported functions build the whole record and pick one
 * process from it, but they treat a code without an entry differently: the table gets no columns,
 * the trend gets the charts of winding.
 */
import { t } from '@/texts'

/** A quality figure, shown as a table column or as a chart. */
interface Figure { key: string, title: string, unit?: string, joins?: boolean }

const fromLab = (key: string, title: string): Figure => ({ key, title, unit: `(${t('home_quality_analysis.unitLab')})` })
/**
 * `joins` puts a column below the one before it, so the order of the entries in `columns` matters.
 */
const fromMachine = (key: string, title: string, joins?: boolean): Figure => ({
  key,
  title,
  unit: `(${t('home_quality_analysis.unitMachine')})`,
  joins,
})

/**
 * The quality figures of each process except winding. `columns` are for the table of a shift, `charts` for the trend
 * over several days. Without `charts`, the trend shows the `columns`.
 */
const getFiguresByProcess = (): Record<string, { columns: Figure[], charts?: Figure[] }> => ({
  WP_Card: {
    columns: [
      fromLab('labRawSliver', t('home_quality_analysis.shengTiao') + t('home_quality_analysis.unitG5m')),
      fromLab('labCv', t('home_quality_analysis.cvPercent')),
      fromMachine('machineCottonLayer', t('home_quality_analysis.cottonLayer') + t('home_quality_analysis.unitMM')),
    ],
  },
  WP_Roving: {
    columns: [
      fromLab('labRoving', t('home_quality_roving_analysis.cusha')),
      fromMachine('machineCv', t('home_quality_roving_analysis.cvPercent')),
    ],
    charts: [fromLab('labRoving', t('home_quality_roving_analysis.cusha')), fromLab('labCv', t('home_quality_roving_analysis.cvPercent'))],
  },
  WP_EndDraw: {
    columns: [
      fromLab('labSilver', t('home_quality_roving_analysis.shaotiao')),
      fromMachine('machineA', t('home_quality_roving_analysis.aPercent')),
      fromMachine('machineD', t('home_quality_roving_analysis.dPercent'), true),
      fromMachine('machineCv', t('home_quality_roving_analysis.cvPercent')),
      fromMachine('machine1mCv', t('home_quality_roving_analysis.cv1mPercent')),
      fromMachine('machine5mCv', t('home_quality_roving_analysis.cv5mPercent'), true),
    ],
  },
  WP_PreDraw: {
    columns: [
      {
        key: 'eyePosition',
        title: t('home_quality_roving_analysis.eyeSide'),
        unit: `(${t('home_quality_roving_analysis.eyeSideDetail')})`,
      },
      fromLab('labSemiSilver', t('home_quality_roving_analysis.banshutiao')),
      fromMachine('machineCv', t('home_quality_roving_analysis.cvPercent')),
    ],
    charts: [
      fromLab('labSemiSilver', t('home_quality_roving_analysis.banshutiao')),
      fromLab('labCv', t('home_quality_roving_analysis.cvPercent')),
    ],
  },
})

/**
 * Winding has no entry and yields an empty list here; `useMachineQuality` defines the columns of
 * its table itself.
 */
export const columnsOf = (processCode: string) => getFiguresByProcess()[processCode]?.columns ?? []

export function chartsOf(processCode: string): Figure[] {
  const process = getFiguresByProcess()[processCode]
  // These keys have no unit, and they are returned before the titles are rewritten below.
  if (!process) return [
    { key: 'yf', title: t('quality_trend.qieciTrend') },
    { key: 'fd', title: t('quality_trend.shaciTrend') },
    { key: 'pp', title: t('quality_trend.ppTrend') },
    { key: 'ya', title: t('quality_trend.shaciAlarmTrend') },
    { key: 'exception', title: t('quality_trend.luotongTrend') },
  ]
  // WP_Card and WP_EndDraw define no `charts`, so WP_EndDraw gets six charts from its columns,
  // while WP_Roving gets the two listed for it.
  const figures = process.charts ?? process.columns
  // Puts a unit that ends the title in parentheses: a title ending in "CV%" then ends in "CV(%)".
  // A "%" elsewhere in the title stays as it is.
  return processCode === 'WP_Card' ? figures : figures.map(figure => ({ ...figure, title: figure.title.replace(/(g\/5m|%)$/, '($1)') }))
}

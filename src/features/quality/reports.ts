/*
 * Defines the kinds of laboratory reports and the table columns of each. Small builders supply the
 * settings that columns share, and `reportColumns` combines them. Each report has a function
 * instead of a fixed list, so its texts are looked up when the columns are needed.
 */
import type { Column } from '@/kit'
import { inUnit, t, type TextKey } from '@/texts'
import type { LabTest } from './api'

/** The kinds of laboratory reports. Page queries use the name, requests the number. */
export const reports = {
  singleYarnStrength: '1',
  twistReport: '2',
  countReport: '3',
  evennessReport: '4',
  nepsShortFiber: '5',
}
/**
 * Derived from `reports`, so a kind added there doesn't compile until `reportColumns` has its
 * columns too.
 */
export type Report = keyof typeof reports

/**
 * `more` is spread last and can replace the defaults, as the machine column does with `sort:
 * 'machine'`. `key` must be the name of a field in the test; as a plain string, it isn't checked
 * by the compiler.
 */
const text = (key: string, title: TextKey, more: Partial<Column<LabTest>> = {}): Column<LabTest> => ({
  key,
  title: t(title),
  sort: true,
  ...more,
})
const figure = (key: string, title: TextKey, unit?: string, more: Partial<Column<LabTest>> = {}) =>
  text(key, title, { figure: {}, unit, ...more })
/** A column whose values are red if they miss the mill's standard. */
const measured = (key: string, title: TextKey, unit?: string) => figure(key, title, unit, { tone: ({ isWarning }) => isWarning && 'alarm' })

const time = () => text('beginTime', 'lab_report.time', { time: true })
/**
 * Joined below the column before it, so it must directly follow `time()`.
 */
const yarn = () => text('variety', 'production_module.variety', { joins: true })

export const reportColumns: Record<Report, () => Column<LabTest>[]> = {
  // The standard and the measured average have the same title; only their units tell them apart.
  singleYarnStrength: () => [
    time(), yarn(),
    text('standardStrengthDesc', 'lab_report.averageStrength', { unit: inUnit(t('lab_report.standard'), 'cN/tex') }),
    measured('avgBreakingTenacity', 'lab_report.averageStrength', '(cN/tex)'),
    figure('maxBreakingTenacity', 'lab_report.highestStrength', '(cN/tex)', { width: 5.2 }),
    figure('minBreakingTenacity', 'lab_report.lowestStrength', '(cN/tex)', { joins: true, width: 5.2 }),
  ],
  twistReport: () => [
    time(), yarn(),
    figure('avgTwist', 'lab_report.averageTwist'),
    figure('twistCv', 'lab_report.variation', undefined, { joins: true }),
    text('standardTwistFactorDesc', 'lab_report.twistFactor', { unit: t('lab_report.standard') }),
    measured('twistFactor', 'lab_report.twistFactor'),
  ],
  // Without a `measured` column, this report doesn't mark tests that have `isWarning` set.
  countReport: () => [
    time(), yarn(),
    figure('avgCount', 'lab_report.average'),
    figure('maxCount', 'lab_report.highest'),
    figure('minCount', 'lab_report.lowest'),
  ],
  evennessReport: () => [
    time(), yarn(),
    text('standardCvmDesc', 'lab_report.averageCvm', { unit: t('lab_report.standard') }),
    measured('avgCvm', 'lab_report.onAverage', 'CVm%'),
    figure('avgThinPlaces', 'lab_report.thinPlaces', '-50%'),
    figure('avgThickPlaces', 'lab_report.thickPlaces', '50%', { joins: true }),
  ],
  // These tests are identified by machine, so the machine's number takes the place of the yarn.
  nepsShortFiber: () => [
    time(),
    text('machineNo', 'fault_module.machineNumber', { sort: 'machine' }),
    figure('avgShortFiber127', 'lab_report.shortFiber127', t('lab_report.average')),
    figure('avgShortFiber165', 'lab_report.shortFiber165', t('lab_report.average'), { joins: true }),
    figure('avgTotalNeps', 'lab_report.neps', inUnit(t('lab_report.average'), 'g')),
  ],
}

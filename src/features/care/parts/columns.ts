/*
 * Builds the columns for lists of care orders. `careColumns` returns them by name, so that a list
 * can pick its own, and `orderColumns` picks the usual set in order. What the user may do comes in
 * through `Taps` and decides both the state shown and whether it can be tapped; the state itself
 * is worked out by `careState`.
 */
import { getDisplayMachineLabel } from '@/core'
import { findAmbiguity, processText, shortProcessName, type Column } from '@/kit'
import { stateColumn, type Ticked } from '@/shared/orders'
import { count, t } from '@/texts'
import { careState, planned, type CareOrder, type CareState } from '../model'
import { typeNames } from './useItemTypes'
import { isOfWinders, knowsTypes } from './viewer'

type CareColumn = Column<CareOrder>

interface Taps {
  /**
   * Its `boxes` are spread last into the machine column, so they override that column's own keys.
   * Without `ticked` nothing is added.
   */
  ticked?: Ticked<CareOrder>
  /** Called when the user taps an order that can be joined. Missing for users who take no part in care orders. */
  join?: (order: CareOrder) => unknown
}

/**
 * `closed` and `open` show the same text, but only `open` has an `act` and so calls `join`.
 */
const states = {
  waiting: { text: 'careOrder.status.unstart', tone: 'quiet' },
  closed: { text: 'careOrder.status.join', tone: 'quiet' },
  open: { text: 'careOrder.status.join', tone: 'waiting', act: 'join' },
  running: { text: 'careOrder.status.joined', tone: 'waiting' },
  done: { text: 'careOrder.status.completed', tone: 'done' },
} as const satisfies Record<CareState, object>

/**
 * The order in which the state column sorts, with the orders that can be joined first.
 */
const places: CareState[] = ['open', 'closed', 'waiting', 'running', 'done']

const lateness = ({ overdue, imminentOverdue }: CareOrder): ReturnType<NonNullable<CareColumn['badge']>> => {
  // Tested first, so an order with both flags is shown as overdue.
  if (overdue) return { text: t('careOrder.status.overdue'), tone: 'alarm' }
  return imminentOverdue ? { text: t('careOrder.status.imminentOverdue'), tone: 'waiting' } : undefined
}

/** Returns all columns that a list of care orders can have. */
export function careColumns({ ticked, join }: Taps = {}) {
  // The presence of `join` marks a user who takes part. A started order that two others have
  // joined is `open` with it, but `running` without it.
  const stateOf = (order: CareOrder) => careState(order, !!join)
  return {
    joined: { key: 'joinDate', title: t('careOrder.table.date'), time: 'dd', sort: true },
    machine: {
      key: 'machineNo',
      title: t('careOrder.table.machineNo'),
      value: getDisplayMachineLabel,
      sort: 'machine',
      joins: true,
      ...ticked?.boxes,
    },
    process: {
      key: 'workProcedureName',
      title: t('careOrder.table.procedure'),
      value: ({ workProcedureName }) => processText(shortProcessName(workProcedureName)),
      sort: true,
      joins: true,
      show: (orders, tabs) => !isOfWinders() && findAmbiguity(orders, tabs).process,
    },
    item: {
      key: 'itemName',
      title: t('careOrder.table.project'),
      value: ({ itemName }) => itemName,
      badge: lateness,
      prose: false,
      sort: true,
    },
    type: {
      key: 'itemTypeName',
      // Types count from 1, so type 2 reads index 1. A missing or unknown type finds no name and
      // falls back to the one sent.
      value: ({ itemType, itemTypeName }) => typeNames()[itemType! - 1] ?? itemTypeName,
      title: t('careOrder.table.category'),
      sort: true,
      joins: true,
      show: knowsTypes(),
    },
    wiped: {
      key: 'wipingStartTime',
      title: t('careOrder.table.wiping'),
      unit: t('careOrder.table.startTime'),
      time: true,
      sort: true,
    },
    planned: { key: 'planStartDate', title: t('careOrder.plan.planTime'), format: planned, sort: true },
    done: { key: 'actualMaintainDate', title: t('careOrder.plan.baoyang'), time: 'MM-dd', sort: true },
    people: {
      key: 'maintainUserCount',
      title: t('careOrder.detail.maintainPerson'),
      format: order => count(order.maintainUserCount, t('careOrder.common.personUnit')),
    },
    state: {
      ...stateColumn<CareOrder, 'join'>({
        state: order => {
          const known = stateOf(order)
          // An order of unknown state gets an empty cell, without the number of people.
          if (!known) return []
          // `text` is split off because it is a key still to be translated; the tone and any `act`
          // pass on unchanged.
          const { text, ...state } = states[known]
          const people = { text: count(order.joinCount, t('careOrder.common.personUnit')), look: 'remark' as const }
          return [{ ...state, text: t(text) }, people]
        },
        acts: { join },
      }),
      // An unknown state has index -1, so it sorts before `open` at 0.
      sort: (one, other) => places.indexOf(stateOf(one)!) - places.indexOf(stateOf(other)!),
    },
  } satisfies Record<string, CareColumn>
}

/** Returns the usual columns of a list of care orders. */
export function orderColumns(taps?: Taps): CareColumn[] {
  const col = careColumns(taps)
  return [col.machine, col.process, col.item, col.type, col.wiped, col.state]
}

import { useAction, type ActionOptions } from '@/kit'
import { effectOf, type Changed } from '../model/effect'
import { stateOfShift, type ShiftTimes } from '../model/times'

interface ShiftActionOptions<Args extends unknown[], State extends Args[0] | undefined> extends Omit<ActionOptions<Args, State>, 'question'> {
  changed: Changed
  /** Returns the shift that the action changes. */
  shiftOf: (...args: Args) => ShiftTimes
  /** Like the question of `useAction`. `effect` warns of the change of a running or past shift. */
  question?: (effect: string, ...args: Args) => string | undefined | Promise<string | undefined>
}

/**
 * Like `useAction`, for changes of people in a shift. It refuses the change if the shift has ended since the tap: people
 * would lose the pay of the whole shift, but the user has read that it is running.
 */
export function useShiftAction<Args extends unknown[], State extends Args[0] | undefined = Args[0]>(
  act: (...args: Args) => Promise<unknown>,
  { changed, shiftOf, question, ...options }: ShiftActionOptions<Args, State>,
) {
  const isOver = (args: Args) => stateOfShift(shiftOf(...args)) === 'over'
  const getEffect = (args: Args) => effectOf(shiftOf(...args), changed)
  /** Whether the shift was over at the tap. */
  let wasOver = false
  return useAction(async (...args: Args) => {
    if (!wasOver && isOver(args)) throw new Error(getEffect(args))
    await act(...args)
  }, {
    ...options,
    question(...args) {
      wasOver = isOver(args)
      return question?.(getEffect(args), ...args)
    },
  })
}

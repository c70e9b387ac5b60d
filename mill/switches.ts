import type { ReplyChange } from './changes'

/** Ways to make the mill misbehave. `where` is a part of the path, or a pattern; without it every request is meant. */
type Where = string | RegExp

interface Rule {
  where?: Where
  delay?: number
  fail?: string
  status?: number
  drop?: boolean
  lose?: boolean
  isOnce?: boolean
  change?: ReplyChange
}

export function createSwitches() {
  const rules = new Set<Rule>()
  let ended = 0

  /** Each switch gives back how to put it off again. */
  const on = (rule: Rule) => {
    rules.add(rule)
    return () => void rules.delete(rule)
  }
  const applies = ({ where }: Rule, path: string) =>
    where === undefined || (typeof where === 'string' ? path.includes(where) : where.test(path))

  return {
    delay: (ms: number, where?: Where) => on({ delay: ms, where }),
    fail: (where?: Where, message = '系统繁忙，请稍后再试', status = 200) => on({ fail: message, status, where }),
    drop: (where?: Where) => on({ drop: true, where }),
    /** The mill does what it is asked, but the phone never hears of it. */
    lose: (where?: Where) => on({ lose: true, where }),
    /** Loses the next answer only. */
    loseOnce: (where?: Where) => on({ lose: true, where, isOnce: true }),
    /** Replies come as another back end might write them. */
    change: (change: ReplyChange, where?: Where) => on({ change, where }),
    /** Every sign-in until now is worth nothing any more. */
    expire: () => void ended++,
    /** How often sign-ins have been ended; a sign-in of an earlier count is dead. */
    get ended() { return ended },
    clear: () => rules.clear(),
    /** What holds for a path; the switch thrown last wins. */
    for(path: string): Rule {
      const present = [...rules].filter(rule => applies(rule, path))
      for (const rule of present) if (rule.isOnce) rules.delete(rule)
      return Object.assign({}, ...present)
    },
  }
}

export type Switches = ReturnType<typeof createSwitches>

import type { ReplyChange } from './changes'

/**
 * Switches that make the mill misbehave. `where` is a part of the path or a pattern; without it the switch affects
 * every request.
 */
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

  /** Returns the function that turns the switch off again. */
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
    /** The mill carries out the request, but its response is lost. */
    lose: (where?: Where) => on({ lose: true, where }),
    /** Loses only the next response. */
    loseOnce: (where?: Where) => on({ lose: true, where, isOnce: true }),
    /** Responses are written as another back end might write them. */
    change: (change: ReplyChange, where?: Where) => on({ change, where }),
    /** Ends all sessions. */
    expire: () => void ended++,
    /** How often sessions were ended. A session that began at a lower count is invalid. */
    get ended() { return ended },
    clear: () => rules.clear(),
    /** The rules for a path. The latest switch wins. */
    for(path: string): Rule {
      const present = [...rules].filter(rule => applies(rule, path))
      for (const rule of present) if (rule.isOnce) rules.delete(rule)
      return Object.assign({}, ...present)
    },
  }
}

export type Switches = ReturnType<typeof createSwitches>

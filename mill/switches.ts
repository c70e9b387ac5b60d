import type { ReplyChange } from './changes'

/**
 * The requests that a rule affects: those whose path contains a text or matches a pattern. Without `where` it affects
 * all requests.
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
  fields?: readonly string[]
}

export function createSwitches() {
  const rules = new Set<Rule>()
  let ended = 0

  /** Makes the back end misbehave as the rule says. Returns a function that removes the rule. */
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
    /** Carries out requests, but loses their responses. */
    lose: (where?: Where) => on({ lose: true, where }),
    /** Carries out the next request, but loses its response. */
    loseOnce: (where?: Where) => on({ lose: true, where, isOnce: true }),
    /** Changes responses, as a different back end might write them. */
    change: (change: ReplyChange, where?: Where) => on({ change, where }),
    /** Sends only these fields in lists. Some back ends send the others only with single records. */
    keepOnly: (fields: readonly string[], where?: Where) => on({ fields: ['records', 'total', ...fields], where }),
    /** Ends all sessions, so that every user has to log in again. */
    expire: () => void ended++,
    /** Number of times that all sessions were ended. A session that began at a lower number is invalid. */
    get ended() { return ended },
    /** Whether a rule changes the format of responses. */
    get changesReplies() { return [...rules].some(({ change }) => change) },
    clear: () => rules.clear(),
    /** Merges all rules for misbehaviour that affect a path. If two of them contradict each other, the later one wins. */
    for(path: string): Rule {
      const present = [...rules].filter(rule => applies(rule, path))
      for (const rule of present) if (rule.isOnce) rules.delete(rule)
      return Object.assign({}, ...present)
    },
  }
}

export type Switches = ReturnType<typeof createSwitches>

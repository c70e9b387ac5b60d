import { createHmac, randomUUID } from 'node:crypto'
import { DAY, HOUR, MINUTE } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { personBy, type Person } from '../people/people'

export const accountClosed = '该账号已注销'

const lives = { access: 12 * HOUR, refresh: 30 * DAY }
const handoverLife = 5 * MINUTE

const endedSessions = defineEntity(() => new Set<string>())

/** The last change of each user's password: its time, and the session that sent it. */
const passwordChanges = defineEntity(() => new Map<string, { at: number, by?: string }>())

const sign = (text: string) => createHmac('sha256', 'mill').update(text).digest('base64url')

/**
 * Creates a token. It contains the user and the time at which it expires, so that users stay logged in when the back
 * end restarts.
 */
function writeToken(world: World, person: Person, session: string, kind: keyof typeof lives) {
  const text = [kind, person.userId, world.now().getTime() + lives[kind], world.switches.ended, session].join('.')
  return `${text}.${sign(text)}`
}

export function readToken(world: World, token: string, expected: keyof typeof lives) {
  const [text, signature] = [token.slice(0, token.lastIndexOf('.')), token.slice(token.lastIndexOf('.') + 1)]
  const [kind, userId = '', until, round, session = ''] = text.split('.')
  const good = sign(text) === signature && kind === expected && Number(until) > world.now().getTime()
    && Number(round) === world.switches.ended && !endedSessions(world).has(session)
    && !isOlderThanPassword(world, { userId, session, issuedAt: Number(until) - lives[expected] })
  const person = good && personBy(world, 'userId', userId)
  if (person && person.hasLeft) refuse(accountClosed, 424)
  return person ? { person, session } : refuse('登录已过期，请重新登录', 424)
}

export const issueTokens = (world: World, person: Person, session: string = randomUUID()) => ({
  access_token: writeToken(world, person, session, 'access'),
  refresh_token: writeToken(world, person, session, 'refresh'),
  token_type: 'Bearer',
  expires_in: lives.access / 1000,
})

export const endSession = (world: World, token: string) => void endedSessions(world).add(readToken(world, token, 'access').session)

/** Ends the sessions of a user whose password has changed, except the one that changed it. */
export const endOtherSessions = (world: World, { userId }: Person, token?: string) =>
  void passwordChanges(world).set(userId, { at: world.now().getTime(), by: token && readToken(world, token, 'access').session })

function isOlderThanPassword(world: World, { userId, session, issuedAt }: { userId: string, session: string, issuedAt: number }) {
  const change = passwordChanges(world).get(userId)
  return change !== undefined && issuedAt < change.at && session !== change.by
}

/** Creates a token for another app of the mills. With it, that app can open this one without a second login. */
export function writeHandover(world: World, username: string) {
  const text = `${username}.${world.now().getTime() + handoverLife}`
  return `${text}.${sign(text)}`
}

export function readHandover(world: World, token: string) {
  const [username = '', until, signature] = token.split('.')
  return sign(`${username}.${until}`) === signature && Number(until) > world.now().getTime() ? username : undefined
}

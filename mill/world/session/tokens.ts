import { createHmac, randomUUID } from 'node:crypto'
import { DAY, HOUR, MINUTE } from '../../clock'
import { refuse } from '../../endpoints'
import { defineEntity, type World } from '../../world'
import { personBy, type Person } from '../people/people'

export const accountClosed = '该账号已注销'

/** How long tokens are valid, in milliseconds. */
export const tokenLives = defineEntity(() => ({ access: 12 * HOUR, refresh: 30 * DAY }))
type Kind = keyof ReturnType<typeof tokenLives>

const handoverLife = 5 * MINUTE

const endedSessions = defineEntity(() => new Set<string>())

/** The last change of each user's password: its time, and the session that sent it. */
const passwordChanges = defineEntity(() => new Map<string, { at: number, by?: string }>())

const sign = (text: string) => createHmac('sha256', 'mill').update(text).digest('base64url')

/** A login: its id, and the name of the OAuth client that sent it. Only this client may renew its tokens. */
interface Session { id: string, client?: string }

/**
 * Creates a token. It contains the user and the time at which it expires, so that users stay logged in when the back
 * end restarts.
 */
function writeToken(world: World, person: Person, { id, client = '' }: Session, kind: Kind) {
  const text = [kind, person.userId, world.now().getTime() + tokenLives(world)[kind], world.switches.ended, id, client].join('.')
  return `${text}.${sign(text)}`
}

export function readToken(world: World, token: string, expected: Kind) {
  const [text, signature] = [token.slice(0, token.lastIndexOf('.')), token.slice(token.lastIndexOf('.') + 1)]
  const [kind, userId = '', until, round, session = '', client] = text.split('.')
  const good = sign(text) === signature && kind === expected && Number(until) > world.now().getTime()
    && Number(round) === world.switches.ended && !endedSessions(world).has(session)
    && !isOlderThanPassword(world, { userId, session, issuedAt: Number(until) - tokenLives(world)[expected] })
  const person = good && personBy(world, 'userId', userId)
  if (person && person.hasLeft) refuse(accountClosed, 424)
  return person ? { person, session, client } : refuse('登录已过期，请重新登录', 424)
}

/** Any client may renew the tokens of a session without a client. */
export const issueTokens = (world: World, person: Person, session: Session = { id: randomUUID() }) => ({
  access_token: writeToken(world, person, session, 'access'),
  refresh_token: writeToken(world, person, session, 'refresh'),
  token_type: 'Bearer',
  expires_in: tokenLives(world).access / 1000,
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

import { now, showToast } from '@/platform'
import { earlyRequests } from '@/platform/earlyStart'
import { t } from '@/texts'
import { failure, type Failure } from '../errors'
import { askOnce } from '../requests/askOnce'
import { call, type Call } from '../requests/call'
import { text } from '../requests/readers'
import { isOwnReply } from '../requests/unwrap'
import { clients } from '../settings'
import { endSession, keepSession, session, type Ticket } from './current'
import { encryptPassword } from './password'

interface TokenReply {
  access_token: string
  refresh_token: string
  /** The time until the access token expires, in seconds. Some back ends leave it out, or send 0 or -1 instead. */
  expires_in: number
}

/**
 * Sends a request for signing in, which changes no data. Some back ends put the content of the reply into `data`, others
 * send it directly.
 */
async function ask<T>(request: Call) {
  const reply = await call<unknown>({ ...request, parse: 0, changesData: false })
  return ((reply as { data?: unknown } | null)?.data ?? reply) as Partial<T> & { msg?: string }
}

async function askForTicket(fields: Record<string, string>, client: Ticket['client'] = 'own'): Promise<Ticket> {
  const reply = await ask<TokenReply>({
    url: 'auth/oauth2/token',
    method: 'POST',
    data: new URLSearchParams({ scope: 'server', ...fields }),
    header: { Authorization: `Basic ${btoa(clients[client])}` },
  })
  const { access_token: accessToken, refresh_token: refreshToken = '', expires_in: seconds = 0 } = reply
  if (!accessToken && reply.msg) throw failure(reply.msg)
  // A reply with neither a token nor a message comes from the login page of a Wi-Fi, not from the back end.
  if (!accessToken) throw failure(t('request_module.badReply'), { $isNetworkUnavailable: true })
  return { accessToken, refreshToken, expiresAt: seconds > 0 ? now().getTime() + seconds * 1000 : undefined, client }
}

/** A WeChat identity that this login binds to the account. */
export interface SocialBinding { socialType: string, socialCode: string }

export const ticketForPassword = (username: string, password: string) =>
  askForTicket({ grant_type: 'password', username, password: encryptPassword(password) })

export const ticketForMobile = (mobile: string, code: string, binding?: SocialBinding) =>
  askForTicket({ grant_type: 'mobile', mobile: `SMS@${mobile}`, code, ...binding })

export const ticketForWechat = (code: string) => askForTicket({ grant_type: 'mobile', mobile: `WX@${code}`, code })

/** Signs in with the token of another app. */
export async function ticketForSso(token: string) {
  const header = { skipToken: 'true' }
  const user = text(await ask({ url: 'auth/token/zlSsoDecrypt', method: 'POST', data: token, header }))
  if (!user) throw failure(t('request_module.badReply'))
  return askForTicket({ grant_type: 'mobile', mobile: `SSO@${user}`, code: user }, 'sso')
}

let renewal: Promise<void> | undefined

/** Renews the tokens of the session. Simultaneous callers share one renewal. Ends the session if the back end refuses. */
export function renewTicket(): Promise<void> {
  renewal ??= renew().finally(() => { renewal = undefined })
  return renewal
}

async function renew() {
  const { ticket, handedOver } = session.value!
  const { refreshToken, client = handedOver ? 'sso' : 'own' } = ticket
  try {
    const fresh = await askForTicket({ grant_type: 'refresh_token', refresh_token: refreshToken }, client)
    fresh.refreshToken ||= refreshToken // Some back ends send no new one, since the old one stays valid.
    if (session.value?.ticket === ticket) keepSession({ ...session.value!, ticket: fresh })
  } catch (error) {
    const refusal = error as Failure
    if (isTemporaryFailure(refusal)) throw refusal
    throw endRefusedSession(ticket, refusal)
  }
}

export const isExpired = (ticket: Ticket | undefined) => !!ticket?.expiresAt && ticket.expiresAt <= now().getTime()

export const bearer = ({ accessToken }: Ticket) => ({ Authorization: `Bearer ${accessToken}` })

/**
 * Asks the back end whether it no longer accepts a token. An endpoint that answers 401 doesn't tell: the user may only
 * lack a right there. Simultaneous callers share one question.
 */
export const isTicketRefused = (ticket: Ticket, ended?: AbortSignal) => askOnce(`isTicketRefused ${ticket.accessToken}`, async () => {
  try {
    await call({ url: earlyRequests.user, header: bearer(ticket) }, ended)
    return false
  } catch (error) {
    if ([401, 424].includes((error as Failure).$apiMeta?.statusCode ?? 0)) return true
    throw error
  }
})

/** Ends the session of a ticket that the back end no longer accepts. Returns the error to throw. */
export function endRefusedSession(ticket: Ticket, refusal: Failure) {
  if (session.value?.ticket === ticket) {
    endSession()
    showToast(refusal.message)
  }
  return Object.assign(refusal, { $noSession: true })
}

/** The statuses with which a back end refuses a login or a token. */
const refusals = [400, 401, 424]

/**
 * Whether the failure comes from the network or an overloaded server and says nothing about the user. A text that isn't
 * JSON comes from a proxy or the login page of a Wi-Fi. 404 comes from a gateway whose services are being updated, unless
 * the back end itself has answered.
 */
export function isTemporaryFailure({ $isNetworkUnavailable, $apiMeta }: Failure) {
  if ($isNetworkUnavailable) return true
  if (!$apiMeta) return false
  const { statusCode, response } = $apiMeta
  if (statusCode === 404) return !isOwnReply(response)
  const isPage = typeof response === 'string' && response !== ''
  return statusCode >= 500 || [408, 429].includes(statusCode) || (isPage && !refusals.includes(statusCode))
}

/** How long the app waits between two checks whether the tokens have to be renewed, in milliseconds. */
export const checkEvery = 5 * 60_000

/** Renews the tokens if they would expire before the next check. */
export async function renewOldTicket() {
  const { refreshToken, expiresAt } = session.value?.ticket ?? {}
  if (refreshToken && expiresAt && expiresAt - now().getTime() < checkEvery + 60_000) await renewTicket()
}

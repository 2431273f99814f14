// The members' service: log-in, sign-up, and the pages that are for members.
import { decoded, setUrlParams } from '../../src/helpers/addresses/address'
import { type Answer, json, type Question, Refusal, refused } from '../answers'
import { chatApplication } from '../chat/application'
import { pageRecords, visitorId } from '../records'
import { documentFile, type Site } from '../siteFolder'
import type { Account } from './accounts'
import { answers, codeMember, member } from './answers'
import { socialWindow } from './socialWindow'

/**
 * In milliseconds, as the lifetimes of tokens are. Max-Age in a cookie counts seconds instead.
 */
const HOUR = 3_600_000
const COOKIE = 'smSession'
/** Error codes. The viewer has texts for them. */
const codes = {
  exists: 19995,
  wrongLogin: 19976,
  expired: 19972,
  unknown: 19999,
  wrongPassword: 17005,
  open: 17003,
  invalid: 19988,
  noSession: 19984,
  locked: 429,
  applied: 19958,
}

/**
 * Sets no status of its own, so the page has to find the error in the body. The variant below adds
 * the status 403.
 */
const failure = (errorCode: number): Answer => json(refused(errorCode))
const closed = (errorCode: number): Answer => json(refused(errorCode), { status: 403 })
const cookieOf = ({ cookies }: Question): string | undefined => cookies[COOKIE]

/** The member whose session cookie came with the request. */
export const memberOf = (question: Question): Account | undefined =>
  question.members.read('session', cookieOf(question))

/**
 * Names the fields one by one, so nothing else that an account holds gets into an answer.
 */
const shown = ({ id, email, name, status, emailVerified }: Account) =>
  member({ id, email, name, status, emailVerified, attributes: { nickname: name } })

/** The names of page documents that only members get. */
export function memberPages(site: Site): Record<string, string> {
  // A guard is either the word "members" or an object with a password. With seconds: 'members' and
  // recipes: { password }, only "seconds" is listed.
  const ids = Object.keys(site.guards ?? {}).filter(id => site.guards![id] === 'members')
  return Object.fromEntries(ids.map(id => [id, documentFile(id, site)]))
}

/** The records that change when somebody logs in or out. */
export function dynamicModel(question: Question): Answer {
  const memberId = memberOf(question)?.id
  const { clientSpecMap } = pageRecords(question.site, {
    ...question,
    memberId,
    chat: chatApplication(question, { memberId }),
  }).rendererModel
  // JSON drops undefined fields, so null is what tells the page that nobody is logged in.
  return json({ clientSpecMap, visitorId, siteMemberId: memberId ?? null })
}

type Fields = Record<string, string>
const fieldsOf = ({ body }: Question): Fields => {
  // The first character decides. Everything that doesn't begin with a brace is read as a form, and
  // an empty body gives no fields. Operations must therefore cope with absent fields, which many
  // do with defaults.
  if (!body.startsWith('{')) return Object.fromEntries(new URLSearchParams(body))
  try {
    return JSON.parse(body)
  } catch {
    throw new Refusal(400, 'The body must be JSON or a form.')
  }
}

/** Refuses requests from other sites, which can't set this header or send our origin. */
function refuseForged({ method, headers, origin }: Question): void {
  if (method !== 'POST') return
  // A missing origin passes here, but the request still needs one of the two headers below. The
  // content type is compared by its beginning, since a charset may follow.
  const isOurs = !headers.origin || headers.origin === origin
  if (!isOurs || (!headers['x-requested-with'] && !headers['content-type']?.startsWith('application/json'))) {
    throw new Refusal(403, 'Only pages of the site itself may ask for this.')
  }
}

/** For tests: an address like "error-19980@example.com" gives the error 19980. */
const demanded = (text = ''): number | undefined => Number(/^error-(\d+)/.exec(text)?.[1]) || undefined

/** The token for the log-in, if nothing is missing for it. */
const tokenFor = ({ members }: Question, account: Account): string | null =>
  account.status === 'ACTIVE' && account.emailVerified ? members.give('login', account, 60_000) : null

/**
 * The first pattern that matches gets the request, so the order counts. The last one, for a
 * member's details, would also match "member/login" and has to stay at the end. An operation
 * receives the first group of its pattern as its third argument.
 */
const operations: [path: RegExp, answer: (question: Question, fields: Fields, rest: string) => Answer][] = [
  [
    /^member\/login$/,
    (question, { email = '', password = '' }) => {
      const { members } = question
      // Comes before the password is compared, so even the right one doesn't open a locked
      // address.
      if (members.isLocked(email)) return failure(codes.locked)
      const account = members.find(email)
      const isRight = account !== undefined && members.hasPassword(account, password)
      // Reports each try that gets this far, right or wrong, also for addresses without an
      // account.
      members.guessed(email, isRight)
      if (!isRight) return failure(codes.wrongLogin)
      // Only somebody with the right password learns that the application is still waiting.
      if (account.status === 'APPLICANT') return failure(codes.applied)
      return json(answers.login(shown(account), tokenFor(question, account)))
    },
  ],
  [
    /^member\/(register|apply)$/,
    (question, { email = '', password = '' }, path) => {
      const { members } = question
      // Asks for no more than an @ between characters that aren't spaces, so "a@b" will do.
      if (!/^\S+@\S+$/.test(email) || password.length < 4) return failure(codes.invalid)
      if (members.find(email)) return failure(codes.exists)
      // For tests: addresses that begin with "verify" must be confirmed first.
      const state = path === 'apply' ? { status: 'APPLICANT' as const } : { emailVerified: !email.startsWith('verify') }
      const account = members.add(email, password, email.split('@')[0]!, state)
      if (path === 'apply') return json(answers.apply(account.email))
      return json(answers.register(shown(account), tokenFor(question, account)))
    },
  ],
  [/^social\/login\/(\w+)$/, (question, _, provider) => socialWindow(question, provider)],
  [
    /^social\/token\/handle$/,
    (question, { token }) => {
      const account = question.members.read('social', token)
      // Ended before the check and after the reading, so a token serves for one exchange. What the
      // page gets for it is a log-in token, which it must still turn into a session.
      question.members.end(token)
      if (!account) return failure(codes.expired)
      return json(answers.social(shown(account), tokenFor(question, account)))
    },
  ],
  [
    /^v1\/auth\/signup$/,
    (question, { email = '', password = '' }) => {
      if (question.members.find(email)) return failure(codes.exists)
      const account = question.members.add(email, password, email.split('@')[0]!)
      return json(answers.signUp(codeMember(shown(account)), tokenFor(question, account)))
    },
  ],
  [
    /^tokens\/verify\/(.+)$/,
    ({ members, site }, { token }) => {
      // Second step of a log-in: the token, which lasts a minute, is traded for the session
      // cookie.
      const account = members.read('login', token)
      members.end(token)
      if (!account) return failure(codes.expired)
      // Both lifetimes are one day and must change together: 24 × 3,600,000 ms are the 86,400 s of
      // Max-Age.
      const cookie = `${COOKIE}=${members.give('session', account, 24 * HOUR)}; Path=/; HttpOnly; SameSite=Lax; Max-Age=86400`
      return json(answers.verify(memberPages(site)), { headers: { 'set-cookie': cookie } })
    },
  ],
  [
    /^tokens\/logout\//,
    question => {
      // Ends the session on the host as well, for a copy of the cookie would otherwise go on
      // working. The path below must equal that of the log-in, or the browser keeps the old
      // cookie.
      question.members.end(cookieOf(question))
      return json(answers.logout(), {
        headers: { 'set-cookie': `${COOKIE}=; Path=/; HttpOnly; SameSite=Lax; Max-Age=0` },
      })
    },
  ],
  [/^tokens\/email\/resend\//, () => json(answers.done())],
  [
    /^member\/sendForgotPasswordMail$/,
    ({ members, origin }, { email = '', returnUrl = '', lang = 'en' }) => {
      const account = members.find(email)
      if (!account) return failure(codes.unknown)
      // The link will carry the token, so it must lead to this site. The slash matters: without
      // it, an origin ending in ":3000" would also match an address with ":30001".
      if (!returnUrl.startsWith(`${origin}/`)) return failure(codes.invalid)
      const forgotPasswordToken = members.give('password', account, HOUR)
      const link = setUrlParams(returnUrl, { forgotPasswordToken, forgotPasswordLang: lang })
      members.sendMail({ to: account.email, subject: 'Choose a new password', link })
      return json(answers.done())
    },
  ],
  [
    /^member\/changePasswordWithMailToken$/,
    ({ members }, { forgotPasswordToken, newPassword = '' }) => {
      const account = members.read('password', forgotPasswordToken)
      if (!account) return failure(codes.expired)
      if (newPassword.length < 4) return failure(codes.invalid)
      members.setPassword(account, newPassword)
      return json(answers.done())
    },
  ],
  [
    /^member\/([^/]+)$/,
    (question, _, id) => {
      const account = memberOf(question)
      // Members can ask only for themselves. Another id gets the same answer as a missing session.
      return account && account.id === decoded(id) ? json(answers.details(shown(account))) : failure(codes.noSession)
    },
  ],
]

export function answerMembers(question: Question, path: string): Answer {
  refuseForged(question)
  const fields = question.method === 'POST' ? fieldsOf(question) : {}
  // Holds for every operation that is sent an email field, before the operation itself runs.
  const wanted = demanded(fields['email'])
  if (wanted) return failure(wanted)
  for (const [pattern, answer] of operations) {
    const found = pattern.exec(path)
    if (found) return answer(question, fields, found[1] ?? '')
  }
  throw new Refusal(404, `The members' service doesn't know ${path}.`)
}

export function authorizedPages(question: Question): Answer {
  // Visitors without a session get an empty list and no error.
  return json(answers.pages(memberOf(question) ? memberPages(question.site) : {}))
}

/** Checks a page's password. The answer contains the name of the page's document, which can't be guessed. */
export function openPage(question: Question): Answer {
  refuseForged(question)
  const { pageId = '', password = '' } = fieldsOf(question)
  const { site, members, origin } = question
  // Looks at own keys only, so an id like "constructor" finds no guard. A page without a guard is
  // treated as one for members, and no password opens it.
  const guard = Object.hasOwn(site.guards ?? {}, pageId) ? site.guards![pageId]! : 'members'
  const wanted = demanded(password)
  if (wanted) return closed(wanted)
  if (guard === 'members') return closed(codes.open)
  // Guesses are counted under the page's id, so a lock holds for all visitors of that page.
  if (members.isLocked(pageId)) return closed(codes.locked)
  members.guessed(pageId, guard.password === password)
  if (guard.password !== password) return closed(codes.wrongPassword)
  return json(answers.pagePassword(`${origin}/storage/sites/${documentFile(pageId, site)}.z?v=3`))
}

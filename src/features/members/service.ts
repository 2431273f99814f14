// The requests to the members' service. Every failure becomes an error code, which is never empty.
import { address as addressOf, encoded } from '../../helpers/addresses/address'
import { isRecord } from '../../helpers/records'
import { type Read, type Source, value } from '../../model-runtime'
import {
  currentUrl,
  input,
  rendererModel,
  serviceTopology,
  type ViewerSite,
  viewerModel,
} from '../../view-model/input/inputModel'
import { instanceOf } from '../../view-model/site/applicationData'
import { appsByDefinitionId } from '../../view-model/site/appsOfItems'
import { membersEntry } from '../../view-model/site/members'
import { GENERAL_ERROR } from './texts'

const SITE_CODE = 'b4e29a07-63c1-4d8e-9f12-58a0d7c3e614'
const FORM_BUILDER = '2c7f90d5-a1e3-4b6f-8d20-e9c4b17a3f58'

export type Body = Record<string, unknown>
export type Code = string | number

/** The service refused a request. */
export class Refused extends Error {
  constructor(readonly code: Code) {
    super(String(code))
  }
}
export const codeOf = (error: unknown): Code => (error instanceof Refused ? error.code : GENERAL_ERROR)

/** Records and lists inside the body nest their names: `b[c]=x`. What is null stays out, what is absent is empty. */
export function encodeFormBody(body: Body): string {
  const pairs = (name: string, item: unknown): string[] => {
    const given = typeof item === 'function' ? (item() ?? '') : item
    if (given === null) return []
    if (typeof given === 'object')
      return Object.entries(given).flatMap(([key, inner]) => pairs(`${name}[${key}]`, inner))
    return [`${encoded(name)}=${encoded(String(given ?? ''))}`]
  }
  return Object.entries(body)
    .flatMap(([name, item]) => pairs(name, item))
    .join('&')
    .replaceAll('%20', '+')
}

const collectionId = value($ => $(membersEntry)?.smcollectionId ?? '')
const siteId = value($ => $(rendererModel).siteInfo.siteId ?? '')
const metaSiteId = value($ => $(rendererModel).metaSiteId ?? '')
const origin = value($ => `${$(currentUrl).protocol}//${$(currentUrl).host}`)
const pendingMemberId = value($ => $(input('SiteMembersAspect/dialogOptions'))?.pendingMemberId ?? '')
const instanceForCode = value($ => {
  return instanceOf($, $(appsByDefinitionId, SITE_CODE) ?? $(appsByDefinitionId, FORM_BUILDER))
})

/** The site's ids, which most requests send. Addresses contain only those that may be public. */
export const siteFacts = value($ => ({ collectionId: $(collectionId), metaSiteId: $(metaSiteId) }))
export const visitFacts = value($ => ({
  ...$(siteFacts),
  appUrl: $(pageAddress),
  svSession: $(viewerModel)?.sessionInfo?.svSession,
}))
/** Older addresses name the page in their fragment. */
export const pageAddress = value($ => {
  const { path = '', query = {}, hash = '' } = $(currentUrl)
  const { forgotPasswordToken, forgotPasswordLang, ...others } = query
  return addressOf($(origin) + path, [], others) + hash
})

/** The address of the window for a log-in through another service. */
export const providerAddress = value($ => (provider: string) => members($, ['social', 'login', provider], $(siteFacts)))

interface Request {
  address($: Read): string
  isPost?: boolean
  /** Whether the body is a form. Otherwise it is JSON. */
  isForm?: boolean
  authorization?: Source<string | undefined>
  /** For requests to the page resolver, which takes no revision, and refuses with an HTTP status. */
  isResolver?: boolean
}
const members = ($: Read, path: readonly string[], query = {}): string =>
  addressOf($(origin), ['_api', 'quv-sm-webapp', ...path], query)
const form = (path: ($: Read) => readonly string[], hasFacts = false): Request => ({
  address: $ => members($, path($), hasFacts ? $(siteFacts) : {}),
  isPost: true,
  isForm: true,
})

const requests = {
  loginUser: form(() => ['member', 'login']),
  register: form($ => ['member', $(membersEntry)?.collectionType === 'ApplyForMembership' ? 'apply' : 'register']),
  customRegister: { address: $ => members($, ['v1', 'auth', 'signup']), isPost: true, authorization: instanceForCode },
  handleOauthToken: { address: $ => members($, ['social', 'token', 'handle'], $(siteFacts)), isPost: true },
  authenticateSession: form($ => ['tokens', 'verify', $(metaSiteId), $(siteId)]),
  doLogout: form($ => ['tokens', 'logout', $(metaSiteId)]),
  getMemberDetails: { address: $ => members($, ['member', $(membersEntry)?.smtoken ?? ''], $(siteFacts)) },
  getAuthorizedPages: {
    address: $ => {
      const base = ($(viewerModel)?.externalBaseUrl ?? '').replace(/\/$/, '')
      return addressOf(base, ['api', 'quv-sm', 'v1', 'authorize', $(siteId), 'pages'])
    },
  },
  resendEmailVerification: { address: $ => members($, ['tokens', 'email', 'resend', $(pendingMemberId)]) },
  sendForgotPasswordMail: form(() => ['member', 'sendForgotPasswordMail']),
  resetMemberPassword: form(() => ['member', 'changePasswordWithMailToken'], true),
  validatePassword: {
    address: $ =>
      addressOf($(serviceTopology).protectedPageResolverUrl, [], { siteRevision: $(viewerModel)?.siteRevision }),
    isPost: true,
    isResolver: true,
  },
} satisfies Record<string, Request>

/** Makes an error code from a failure: the service's code or text, or our general one. */
async function refusalOf(failure: unknown): Promise<Refused> {
  const body: unknown = await (failure as Response | undefined)?.json?.().catch(() => undefined)
  const told = isRecord(body) ? (body['errorCode'] ?? body['error'] ?? body['message']) : undefined
  return new Refused(typeof told === 'string' || typeof told === 'number' ? told || GENERAL_ERROR : GENERAL_ERROR)
}

function optionsOf({ isPost, isForm, isResolver, authorization }: Request, body: Body | undefined, site: ViewerSite) {
  const revision = isResolver ? undefined : site.$read(viewerModel)?.siteRevision
  const instance = authorization && site.$read(authorization)
  const headers = {
    ...(instance && { authorization: instance }),
    ...(revision && { 'x-quv-site-revision': String(revision), 'x-requested-with': 'XMLHttpRequest' }),
    ...(body && {
      accept: 'application/json',
      'Content-Type': `application/${isForm ? 'x-www-form-urlencoded' : 'json'}`,
    }),
  }
  return {
    headers,
    credentials: 'same-origin' as const,
    ...(isPost && { method: 'POST' }),
    ...(isResolver && { allowErrors: true }),
    ...(body && { body: isForm ? encodeFormBody(body) : JSON.stringify(body) }),
  }
}

/** Sends a request. It fails with `Refused`, also if an answer with a good status contains an error code. */
export function ask(site: ViewerSite, name: keyof typeof requests, body?: Body): Promise<Record<string, any>> {
  const request: Request = requests[name]
  return new Promise((resolve, reject) => {
    const answered = (told: unknown): void => {
      // Where there is nothing to tell, as after a log-out, the answer is null.
      const answer = told ?? {}
      if (!isRecord(answer)) reject(new Refused(GENERAL_ERROR))
      else if (answer['errorCode']) reject(new Refused(answer['errorCode'] as Code))
      else resolve(answer)
    }
    const failed = (failure: unknown): void => void refusalOf(failure).then(reject)
    site.$call('fetch', request.address(site.$read), optionsOf(request, body, site), 'json', answered, failed)
  })
}

// The hosting service's small services, as far as the viewer calls them. Each answers as for a site where all is well.
import { json, Refusal, type Answer, type Question } from './answers'
import { visitorId } from './records'

const member = {
  id: '5d1b7f3e-8c42-4a96-b0d5-e7f21a6c9380',
  email: 'ana@example.com',
  loginEmail: 'ana@example.com',
  name: 'Ana',
  status: 'ACTIVE',
  emailVerified: true,
  owner: false,
  attributes: { nickname: 'Ana', name: 'Ana', imageUrl: '' },
}
const session = { sessionToken: 'session-of-ana', siteMemberDto: member }

type Service = [address: RegExp, answer: (question: Question) => Answer]

const services: Service[] = [
  [/^\/_api\/(v2\/)?dynamicmodel$/, () => json({ clientSpecMap: {}, visitorId, siteMemberId: null })],
  [/^\/_api\/cookie-consent-policy\/v1\/consent-policies$/, saveConsent],
  [/^\/_api\/quv-sm-webapp\/member\/(login|register|apply|changePasswordWithMailToken)$/, () => json({ payload: session })],
  [/^\/_api\/quv-sm-webapp\/social\//, () => json({ payload: { siteMemberDto: member, smSession: session } })],
  [/^\/_api\/quv-sm-webapp\/v1\/auth\/signup$/, () => json({ session: { token: session.sessionToken }, member })],
  [/^\/_api\/quv-sm-webapp\/tokens\/verify\//, () => json({ payload: { pages: {} } })],
  [/^\/_api\/quv-sm-webapp\/(tokens\/|member\/sendForgotPasswordMail$)/, () => json({})],
  [/^\/_api\/quv-sm-webapp\/member\/./, () => json({ payload: member })],
  [/^\/api\/quv-sm\/v1\/authorize\//, () => json({ authorizedPages: {} })],
  [/^\/_api\/protected-pages$/, () => json({ payload: { urls: [] } })],
  [/^\/_api\/members-groups-web\//, () => json({ groups: [] })],
  [/^\/_api\/app-integration-bus-web\//, () => json({})],
  [/^\/site-assets\/pages\/pages\/drapel$/, () => json({ css: '' })],
  // Texts in the visitor's language. Without any, the built-in English ones serve.
  [/\/dorvo_viewer_[\w-]+\.json$/, () => json({})],
  [/^\/bi\//, () => ({ status: 204 })],
]

export function serve(question: Question): Answer {
  const service = services.find(([address]) => address.test(question.path))
  if (!service) throw new Refusal(404, `No service answers at ${question.path}.`)
  return service[1](question)
}

const consentKeys = { functional: 'func', analytics: 'anl', advertising: 'adv', dataToThirdParty: 'dt3', essential: 'ess' }

/** The answer's cookie keeps the choice: the page itself never writes it. */
function saveConsent({ body }: Question): Answer {
  const policy = readPolicy(body)
  const timestamp = new Date().toISOString()
  const choices = Object.entries(consentKeys).map(([category, key]) => [key, policy[category] ? 1 : 0])
  const value = encodeURIComponent(JSON.stringify({ ...Object.fromEntries(choices), ts: Math.floor(Date.now() / 60_000) }))
  const headers = { 'set-cookie': `consent-policy=${value}; Path=/; Max-Age=31536000` }
  return json({ consent: { policy, timestamp } }, { headers })
}

function readPolicy(body: string): Record<string, boolean> {
  try {
    const { policy } = JSON.parse(body)
    if (typeof policy === 'object' && policy) return policy
  } catch {
    // Told below, as any other text that is no policy.
  }
  throw new Refusal(400, 'The body must be {"policy": {...}}.')
}

import { afterEach, expect, test, vi } from 'vitest'
import { takeConsole } from '../../tests/console'
import { takeChoices } from './consentChoice'
import { startConsent } from './consentPolicyManager'
import type { ConsentDetails } from './globals'

const open = { essential: true, functional: true, analytics: true, advertising: true, dataToThirdParty: true }
const unasked = (policy: object) => ({ defaultPolicy: true, policy })
const chosen = (policy: object) => ({ defaultPolicy: false, policy })
const cookie = (choice: object) => `consent-policy=${encodeURIComponent(JSON.stringify(choice))}`
const refusal = cookie({ func: 1, anl: 0, adv: 0, dt3: 0, ess: 1, ts: 1 })

function visit(
  cookies = '',
  { host = 'www.bakery.example', answer = Response.json({}), isFixed = false, consentPolicy = {} } = {},
) {
  let jar = cookies
  const heard: ConsentDetails[] = []
  const fetch = vi.fn(async (_address: string, _options: RequestInit) => answer)
  const document = Object.defineProperty(new EventTarget(), 'cookie', {
    get: () => jar,
    set: (text: string) => text.includes('01 Jan 1970') && !isFixed && (jar = ''),
  }) as Document
  document.addEventListener('consentPolicyChanged', event => heard.push((event as CustomEvent<ConsentDetails>).detail))
  const window = Object.assign(new EventTarget(), {
    document,
    fetch,
    setTimeout,
    location: new URL(`https://${host}/shop/bread`),
    serviceTopology: { baseDomain: 'quv.example', ownDomains: ['quvsite.example'] },
    rendererModel: { consentPolicy, clientSpecMap: { '-666': { type: 'metasite', appDefinitionId: 'meta' } } },
    quvEmbedsAPI: { getAppToken: (id: string) => `token of ${id}` },
  }) as unknown as Window
  startConsent(window)
  takeChoices(window)
  return { manager: window.consentPolicyManager!, heard, fetch }
}
afterEach(() => vi.useRealTimers())

test.each([
  ['everything is allowed before a choice', '', 'www.bakery.example', unasked(open)],
  [
    "the service's own pages never advertise unasked",
    '',
    'me.quvsite.example',
    unasked({ ...open, advertising: false }),
  ],
  ['a host that only ends alike is no own page', '', 'notquv.example', unasked(open)],
  [
    'what a choice leaves out is not granted',
    cookie({ anl: 0, ess: 1 }),
    'a.example',
    chosen({ analytics: false, essential: true }),
  ],
  ['another cookie with a longer name is no choice', `x-${refusal}`, 'a.example', unasked(open)],
  ['an unreadable cookie is no choice', 'consent-policy=%7Bess', 'a.example', unasked(open)],
])('%s', (_, cookies, host, expected) => {
  expect(visit(cookies, { host }).manager.getCurrentConsentPolicy()).toEqual(expected)
})

test("a site's own default counts at once, until the visitor has chosen", () => {
  const consentPolicy = { analytics: false }
  expect(visit('', { consentPolicy }).manager.getCurrentConsentPolicy()).toEqual(unasked({ ...open, ...consentPolicy }))
  expect(visit(refusal, { consentPolicy }).manager.getCurrentConsentPolicy().defaultPolicy).toBe(false)
})

test('the choice stands between other cookies, with its time in minutes', () => {
  const { getCurrentConsentPolicy, _getConsentPolicyHeader } = visit(`a=1; ${refusal}; b=2`).manager
  const policy = { functional: true, analytics: false, advertising: false, dataToThirdParty: false, essential: true }
  expect(getCurrentConsentPolicy()).toEqual({ ...chosen(policy), createdDate: new Date(60_000) })
  expect(decodeURIComponent(_getConsentPolicyHeader()['consent-policy'])).toBe(
    '{"func":1,"anl":0,"adv":0,"dt3":0,"ess":1}',
  )
})

test('the site may change what holds before a choice, and whoever hears of it finds it in force', () => {
  const { manager, heard } = visit()
  manager.init({
    baseUrl: 'https://www.bakery.example/',
    consentPolicy: { analytics: false, advertising: 'no' as never },
  })
  expect(manager.getCurrentConsentPolicy().policy).toEqual({ ...open, analytics: false })
  expect(heard).toEqual([])

  manager.init({ consentPolicy: { analytics: false, functional: false } })
  manager.init('https://www.bakery.example')
  expect(heard).toEqual([unasked({ ...open, analytics: false, functional: false })])
  expect(manager.getCurrentConsentPolicy()).toEqual(heard[0])
})

test("a visitor's choice is no site's to change", () => {
  const { manager, heard } = visit(refusal)
  manager.init({})
  manager.init({ consentPolicy: open })
  expect([heard, manager.getCurrentConsentPolicy().policy.advertising]).toEqual([[], false])
})

test('a choice is sent whole, with what is essential, and announced when the service has it', async () => {
  const answer = Response.json({ consent: { policy: { essential: true }, timestamp: '2024-05-01T00:00:00Z' } })
  const { manager, heard, fetch } = visit('', { answer })
  manager.init('https://www.bakery.example/shop/')
  const wish = { essential: false, advertising: false }
  const details = await new Promise<ConsentDetails>((resolve, reject) =>
    manager.setConsentPolicy(wish, resolve, reject),
  )

  const [address, { headers, body }] = fetch.mock.calls[0]!
  expect(address).toBe('https://www.bakery.example/shop/_api/cookie-consent-policy/v1/consent-policies')
  expect(headers).toMatchObject({ authorization: 'token of meta' })
  expect(JSON.parse(body as string)).toEqual({
    policy: { ...open, advertising: false },
    location: 'https://www.bakery.example/shop/bread',
    baseUrl: 'https://www.bakery.example/shop',
  })
  expect(heard).toEqual([details])
  expect(details).toEqual({ defaultPolicy: false, policy: { essential: true }, createdDate: new Date('2024-05-01') })
})

test.each([
  ['an error', new Response('', { status: 503 }), 'Failed setting policy. details: 503'],
  [
    'an answer without a policy',
    Response.json({}),
    expect.stringContaining('Failed setting policy. details: TypeError'),
  ],
])('%s is told and changes nothing', async (_, answer, message) => {
  const { manager, heard } = visit('', { answer })
  expect(await new Promise(resolve => manager.setConsentPolicy({}, () => resolve('sent'), resolve))).toEqual(message)
  expect(heard).toEqual([])
})

test('without a policy nothing is sent: nobody chose', () => {
  const { manager, fetch } = visit()
  const onError = vi.fn()
  manager.setConsentPolicy(undefined as never, undefined, onError)
  expect(takeConsole()).toEqual(['setConsentPolicy: no policy sent as parameter'])
  expect([onError.mock.calls.length, fetch.mock.calls.length]).toEqual([1, 0])
})

test.each([
  ['a choice can be taken back', refusal, false, true],
  ['a stored default is no choice', cookie({ ess: 1, temp: 1 }), false, false],
  ['a cookie that stays is told as such', refusal, true, false],
])('%s', (_, cookies, isFixed, expected) => {
  vi.useFakeTimers()
  const { manager, heard } = visit(cookies, { isFixed })
  expect(manager.resetPolicy()).toBe(expected)
  vi.runAllTimers()
  expect(heard).toEqual(expected ? [unasked(open)] : [])
})

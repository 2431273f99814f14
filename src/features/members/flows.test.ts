import { expect, test, vi } from 'vitest'
import { refused } from '../../../dev-host/answers'
import { answers, codeMember, member } from '../../../dev-host/members/answers'
import { takeConsole } from '../../../tests/console'
import { testSite } from '../../view-model/testSite'
import { closeDialog } from './closing'
import { logIn, loginUser, logOut, registerUser, signUp } from './flows'
import { changePassword, openPageByPassword, resendVerification } from './passwords'
import { codeOf, encodeFormBody } from './service'
import { logInThrough } from './social'

const ana = member({ id: 'a/na', email: 'ana@example.com' })
const verified = answers.verify({ club: 'club_1.json' })

/** A site whose services answer by the end of their path. The requests are collected in `asked`. */
function siteWith(told: Record<string, unknown>, more: object = {}) {
  const asked: [path: string, body: string][] = []
  type Settle = (answer: unknown) => void
  const fetch = (address: string, options: { body?: string }, _: string, onSuccess: Settle, onError: Settle) => {
    const { pathname, search } = new URL(address)
    asked.push([pathname + search, String(options.body ?? '')])
    const answer = Object.entries(told).find(([path]) => pathname.includes(path))?.[1]
    if (answer instanceof Response || answer instanceof Error || answer === undefined) onError(answer)
    else onSuccess(answer)
  }
  const navigateTo = vi.fn()
  const counted: string[] = []
  const site = testSite({
    currentUrl: {
      protocol: 'https:',
      host: 'bakery.example',
      path: '/club',
      query: { forgotPasswordToken: 'secret', x: '1' },
    },
    rendererModel: {
      siteInfo: { siteId: 's' },
      metaSiteId: 'm/1',
      clientSpecMap: {},
      pageList: { pages: [{ pageId: 'club' }], mainPageId: 'home' },
    },
    viewerModel: { siteRevision: 3 },
    serviceTopology: { protectedPageResolverUrl: 'https://bakery.example/resolver' },
    library: {
      fetch,
      navigateTo,
      reloadClientSpecMap: (done: () => void) => done(),
      interactionStarted() {},
      interactionEnded() {},
      registerNavigationCallbacks: (callback: () => void) => callback(),
      trackEvent: (_: string, { eventAction }: { eventAction: string }) => void counted.push(eventAction),
    },
    ...more,
  })
  site.setDialogOptions({ dialogType: 'login', nextPageId: 'club' })
  return { site, asked, navigateTo, counted }
}
const login = { email: 'ana@example.com', password: 'a b&c' }

test('a form body nests records, leaves out what is null, and sends what is absent as empty', () => {
  const body = { a: 1, b: { c: 'x y' }, d: [true, null], e: null, f: undefined, g: {} }
  expect(encodeFormBody(body)).toBe('a=1&b%5Bc%5D=x+y&d%5B0%5D=true&f=')
})

test('after the log-in the page that the member wanted opens. No secret of the address goes along', async () => {
  const { site, asked, navigateTo, counted } = siteWith({ 'member/login': answers.login(ana), verify: verified })
  await logIn(site, login)
  expect(counted).toEqual(['Log in Submit', 'Log in Success'])
  expect(asked.map(([path]) => path)).toEqual([
    '/_api/quv-sm-webapp/member/login',
    '/_api/quv-sm-webapp/tokens/verify/m%2F1/s',
  ])
  expect(asked[0]![1]).toContain('password=a+b%26c')
  expect(asked[0]![1]).toContain(`appUrl=${encodeURIComponent('https://bakery.example/club?x=1')}&`)
  expect(JSON.stringify(asked)).not.toContain('secret')
  const {
    SiteMembersAspect: { dialogOptions, siteMember },
    SiteMembersBaseAspect: { pagesJsonFileName },
  } = site.$model
  expect([dialogOptions, siteMember.details?.id, pagesJsonFileName]).toEqual([null, 'a/na', { club: 'club_1.json' }])
  expect(navigateTo).toHaveBeenCalledExactlyOnceWith({ pageId: 'club' })
})

test.each([
  ['a code, whatever the status', refused(19976), 19976],
  ['the text of a refusal', Response.json({ error: 'locked' }, { status: 403 }), 'locked'],
  ['an answer without anything in it', {}, 'SMForm_Error_General_Err'],
  ['no answer at all', new Error('offline'), 'SMForm_Error_General_Err'],
])('a log-in fails with %s, and its dialog stays', async (_, answer, code) => {
  const { site, navigateTo, counted } = siteWith({ 'member/login': answer })
  expect(await logIn(site, login).catch(codeOf)).toBe(code)
  expect(counted).toEqual(['Log in Submit', 'Log in Failure'])
  expect([site.$model.SiteMembersAspect.dialogOptions?.dialogType, navigateTo.mock.calls]).toEqual(['login', []])
  const callback = vi.fn()
  if (!(answer instanceof Response)) await loginUser(site, { ...login, callback })
  if (!(answer instanceof Response)) expect(callback).toHaveBeenCalledExactlyOnceWith(undefined, code)
})

test.each([
  [
    'who must confirm the address first is told so',
    answers.register({ ...ana, emailVerified: false }, null),
    'emailVerification',
    ['Sign up Submit'],
  ],
  [
    "who needs the owner's consent is told so",
    answers.apply('ana@example.com'),
    'notification',
    ['Sign up Submit', 'Sign up Success'],
  ],
])('sign-up: %s', async (_, answer, dialogType, expected) => {
  const { site, counted } = siteWith({ 'member/register': answer })
  await signUp(site, login)
  expect([site.$model.SiteMembersAspect.dialogOptions?.dialogType, counted]).toEqual([dialogType, expected])
})

test('site code signs members up. The dialog that its form stands for is over then', async () => {
  const { site } = siteWith({ signup: answers.signUp(codeMember(ana), 't'), verify: answers.verify() })
  const successCallback = vi.fn()
  site.setDialogOptions({ successCallback })
  expect(await registerUser(site, login)).toEqual({ session: { token: 't' }, member: codeMember(ana) })
  expect([successCallback.mock.calls.length, site.$model.SiteMembersAspect.dialogOptions]).toEqual([1, null])
})

test.each([
  ['comes in', answers.social(ana, 't'), null],
  ["waits for the owner's consent", answers.social({ ...ana, status: 'APPLICANT' }), 'register'],
])('who has an account elsewhere %s', async (_, answer, notificationType) => {
  const { site } = siteWith({ 'social/token': answer, verify: verified }, { getWindowObject: () => ({ location: {} }) })
  const window = { postMessage() {} } as unknown as Window
  await logInThrough(site, { provider: 'google', token: 'x', window }, 'PRIVATE')
  expect(site.$model.SiteMembersAspect.dialogOptions?.notificationType ?? null).toBe(notificationType)
})

test('a log-out has no answer, and then the page is loaded anew', async () => {
  const location = { reload: vi.fn() }
  const { site } = siteWith({ logout: answers.logout() }, { getWindowObject: () => ({ location }) })
  await logOut(site)
  expect(location.reload).toHaveBeenCalledOnce()
})

test('the owner is not logged out here', async () => {
  const SiteMembersAspect = { siteMember: { details: { owner: true } } }
  const { site, asked } = siteWith({}, { BrowserAspect: { cookies: { quvClient: 'x' } }, SiteMembersAspect })
  const onError = vi.fn()
  await logOut(site, 'en', onError)
  expect([asked, onError.mock.calls.length, site.$model.SiteMembersAspect.dialogOptions?.notificationType]).toEqual([
    [],
    1,
    'siteowner',
  ])
})

test.each([
  [
    'the document that the answer names',
    answers.pagePassword('https://a.example/b/p1.json.z?v=3', 'https://spare.example/p1.json'),
    { club: 'p1.json' },
    undefined,
  ],
  ['nothing when the password is wrong', refused(17005), {}, 17005],
  ['nothing when there is no document', answers.pagePassword(), {}, 'SMForm_Error_General_Err'],
])('the password of a page opens %s', async (_, answer, files, code) => {
  const { site, navigateTo } = siteWith({ resolver: answer })
  expect(await openPageByPassword(site, { password: 'x' }).catch(codeOf)).toBe(code)
  const { pagesJsonFileName, approvedPasswordPages } = site.$model.SiteMembersBaseAspect
  expect([pagesJsonFileName, approvedPasswordPages]).toEqual([files, code ? {} : { club: true }])
  expect(navigateTo).toHaveBeenCalledTimes(code ? 0 : 1)
})

test('a new password needs the token of the mail, which then leaves the address', async () => {
  const { site, asked, navigateTo } = siteWith({ changePassword: answers.done() })
  await changePassword(site, { password: 'new' })
  expect(asked[0]![1]).toBe('forgotPasswordToken=secret&newPassword=new')
  expect(navigateTo.mock.calls[0]![0].queryParams).toEqual({
    forgotPasswordToken: undefined,
    forgotPasswordLang: undefined,
  })
})

test('a mail that could not be sent again is no sent mail', async () => {
  const { site } = siteWith({ resend: refused(1) })
  expect(await resendVerification(site, 'x').catch(codeOf)).toBe(1)
  expect(site.$model.SiteMembersAspect.dialogOptions?.dialogType).toBe('login')
})

test('who closes a dialog on a page that stays shut goes home, whichever dialog it was', () => {
  const { site, navigateTo } = siteWith({}, { navigationInfos: { primaryPage: { pageId: 'club' } } })
  const cancelCallback = () => {
    throw new Error("An application's mistake.")
  }
  site.setDialogOptions({ dialogType: 'emailVerification', cancelCallback })
  closeDialog(site)
  expect([site.$model.SiteMembersAspect.dialogOptions, navigateTo.mock.calls]).toEqual([null, [[{ pageId: 'home' }]]])
  expect(takeConsole()).toHaveLength(1)
})

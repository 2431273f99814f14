// Log-in, sign-up and log-out. Passwords and tokens are never stored.
import { windowObject } from '../../view-model/input/browser'
import { input, type ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import type { Answer, DialogOptions, MemberDetails } from '.'
import { dialogLanguage } from './dialogs'
import { reportMembers } from './reports'
import { ask, type Body, codeOf, Refused, visitFacts } from './service'
import { note } from './session'
import { GENERAL_ERROR } from './texts'

const optionsOf = (site: ViewerSite): DialogOptions | null => site.$model.SiteMembersAspect.dialogOptions
const openDialog = (site: ViewerSite, options: DialogOptions): void =>
  site.setDialogOptions({ language: site.$read(dialogLanguage), ...options })

/** Signs the member in with his token, opens his pages, and continues to the page that he wanted to see. */
async function applySessionToken(site: ViewerSite, token: string, onDone?: () => void): Promise<void> {
  const { nextPageId, nextNavigationInfo } = optionsOf(site) ?? {}
  const { payload } = await ask(site, 'authenticateSession', { token })
  for (const [pageId, file] of Object.entries((payload?.pages ?? {}) as Record<string, string>))
    site.setPageJsonFileName(pageId, file)
  await new Promise(resolve => site.$call('reloadClientSpecMap', resolve))
  note('logIn', site.$read(windowObject))
  onDone?.()
  site.setNextNavigationForSM(null)
  if (nextPageId) site.$call('navigateTo', nextNavigationInfo ?? { pageId: nextPageId })
}

function showVerification(site: ViewerSite, member: MemberDetails | undefined, token: unknown): boolean {
  if (token || member?.emailVerified !== false || member.status !== 'ACTIVE') return false
  openDialog(site, { dialogType: 'emailVerification', ...(member.id && { pendingMemberId: member.id }) })
  return true
}
function showApplication(site: ViewerSite, email: string | undefined, status: string | undefined): boolean {
  if (status !== 'APPLICANT') return false
  site.setMemberDetails({ ...(email && { email }) })
  openDialog(site, { dialogType: 'notification', notificationType: 'register' })
  return true
}
/** Tells whoever opened the dialog. An error in an application's callback doesn't stop the log-in. */
export const tellOpener = (
  site: ViewerSite,
  callback?: (member?: MemberDetails) => void,
  member?: MemberDetails,
): void => tellEach(site, callback ? [callback] : [], tell => tell(member))
function complete(site: ViewerSite, options: DialogOptions | null, member?: MemberDetails): void {
  if (member) site.setMemberDetails(member)
  tellOpener(site, options?.successCallback, member)
  site.setDialogOptions(null)
}

interface Login {
  email: string
  password: string
}
async function getSession(site: ViewerSite, login: Login) {
  const { payload } = await ask(site, 'loginUser', { ...login, ...site.$read(visitFacts) })
  return (payload ?? {}) as { sessionToken?: string | null; siteMemberDto?: MemberDetails }
}

const measured = async <T>(site: ViewerSite, interaction: string, act: () => Promise<T>): Promise<T> => {
  site.$call('interactionStarted', interaction)
  const result = await act()
  site.$call('interactionEnded', interaction)
  return result
}

interface Way {
  interaction: string
  event: 'Log in' | 'Sign up'
  /** The site's own log-in, or the other service that the member used. */
  way: string
}
interface Arrival {
  sessionToken?: string | null | undefined
  member: MemberDetails
  /** Set if the owner must first accept the member. */
  status?: string | undefined
  email?: string | undefined
}

/** Reports each attempt and its result to the owner's statistics, without the member's identity. */
async function counted(site: ViewerSite, { event, way }: Way, act: () => Promise<boolean>): Promise<void> {
  const tell = (end: string): void => {
    site.$call('trackEvent', 'CustomEvent', {
      eventCategory: 'Site members',
      eventAction: `${event} ${end}`,
      eventLabel: way,
    })
  }
  tell('Submit')
  try {
    if (await act()) tell('Success')
  } catch (error) {
    tell('Failure')
    throw error
  }
}

/** Ends a log-in or sign-up that began in a dialog: the member is signed in, or a dialog says what is still missing. */
export const letIn = (
  site: ViewerSite,
  way: Way,
  arrive: () => Promise<Arrival>,
  onArrival = () => {},
): Promise<void> =>
  measured(site, way.interaction, () =>
    counted(site, way, async () => {
      const options = optionsOf(site)
      const { sessionToken, member, status = member.status, email = member.email } = await arrive()
      if (showVerification(site, member, sessionToken)) return false
      if (status === 'APPLICANT') tellOpener(site, options?.successCallback, member)
      if (showApplication(site, email, status)) return true
      if (!sessionToken) throw new Refused(GENERAL_ERROR)
      await applySessionToken(site, sessionToken, () => {
        onArrival()
        complete(site, options, member)
      })
      return true
    }),
  )

export const logIn = (site: ViewerSite, login: Login): Promise<void> =>
  letIn(
    site,
    { interaction: 'members-default-login', event: 'Log in', way: 'Quv' },
    async () => {
      reportMembers(site, 'SITE_MEMBER_SUBMIT_BUTTON', { context: 'memberLoginDialog' })
      const { sessionToken, siteMemberDto: member = {} } = await getSession(site, login)
      // For members who aren't accepted yet, the request fails with a code, so there is no status here.
      return { sessionToken, member, status: '' }
    },
    () => tellEach(site, Object.values(site.$model.SiteMembersAspect.memberLoginCallbacks), callback => callback?.()),
  )

export const signUp = (site: ViewerSite, fields: Body): Promise<void> =>
  letIn(site, { interaction: 'members-default-signup', event: 'Sign up', way: 'Quv' }, async () => {
    reportMembers(site, 'SITE_MEMBER_SUBMIT_BUTTON', { context: 'signUpDialog' })
    const { payload = {} } = await ask(site, 'register', {
      ...site.$read(visitFacts),
      lang: site.$read(dialogLanguage),
      ...fields,
    })
    const { sessionToken, siteMemberDto, emailVerified, email, status } = payload
    return { sessionToken, member: { ...siteMemberDto, emailVerified }, email, status }
  })

// ---- The site's own code

/** A page of the site with a form of its own can stand in for a dialog, which is over then. */
function enterFromCode(site: ViewerSite, token: string, member?: MemberDetails): Promise<void> {
  const options = optionsOf(site)
  return applySessionToken(site, token, () => complete(site, options, member))
}

export const authenticateSession = (site: ViewerSite, token: string, callback?: (error?: unknown) => void) =>
  answered(enterFromCode(site, token), callback && ((_, error) => callback(error)))

export const loginUser = (site: ViewerSite, { callback, ...login }: Login & { callback?: Answer }) =>
  answered(logInFromCode(site, login), callback)

export const registerUser = (site: ViewerSite, registration: Body, callback?: Answer) =>
  answered(signUpFromCode(site, registration), callback)

const logInFromCode = (site: ViewerSite, login: Login): Promise<string> =>
  measured(site, 'members-code-login', async () => {
    const { sessionToken, siteMemberDto: member } = await getSession(site, login)
    if (showVerification(site, member, sessionToken) || !sessionToken) throw new Refused(GENERAL_ERROR)
    await enterFromCode(site, sessionToken, member)
    return sessionToken
  })

const signUpFromCode = (site: ViewerSite, registration: Body): Promise<object> =>
  measured(site, 'members-code-signup', async () => {
    const { session, member, approvalToken } = await ask(site, 'customRegister', registration)
    const token: string | undefined = session?.token
    if (showVerification(site, member, token)) return { member }
    const isApplicant =
      Boolean(registration['defaultFlow']) && showApplication(site, member?.loginEmail, member?.status)
    if (isApplicant || !token) return { member, approvalToken }
    await enterFromCode(site, token)
    return { session, member }
  })

function answered<T>(result: Promise<T>, callback?: Answer): Promise<T | undefined> {
  const coded = result.catch(error => Promise.reject(codeOf(error)))
  return callback
    ? coded.then(
        answer => void callback(answer),
        code => void callback(undefined, code),
      )
    : coded
}

// ---- Log-out

const cookies = input('BrowserAspect/cookies')

export async function logOut(
  site: ViewerSite,
  language?: string,
  onError?: (error: unknown) => void,
  { navigateToPage }: { navigateToPage?(): void } = {},
): Promise<void> {
  // The owner is signed in through the hosting service, and must sign out there.
  if (site.$read(cookies)?.['quvClient'] !== undefined && site.$model.SiteMembersAspect.siteMember.details?.owner) {
    site.setDialogOptions({
      dialogType: 'notification',
      notificationType: 'siteowner',
      ...(language && { languageToDisplay: language }),
    })
    return onError?.('Current member is the site owner, which can not be logout')
  }
  const reload = (): void => site.$read(windowObject)?.location.reload()
  try {
    await ask(site, 'doLogout', {})
  } catch (error) {
    if (onError) return onError(codeOf(error))
    return site.setDialogOptions({
      dialogType: 'notification',
      notificationType: 'stillLoggedIn',
      ...(language && { languageToDisplay: language }),
    })
  }
  note('logOut', site.$read(windowObject))
  if (!navigateToPage) return reload()
  site.$call('registerNavigationCallbacks', reload)
  navigateToPage()
}

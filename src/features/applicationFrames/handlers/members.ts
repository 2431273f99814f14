// Applications ask who is signed in, and for the dialogs to sign in or out.
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { viewerModel } from '../../../view-model/input/inputModel'
import { isLoggedIn } from '../../../view-model/site/members'
import type { AppHandlers } from '.'
import { refusal } from './refusal'

/** The details of the member, or null if nobody is signed in. */
const detailsOf = (site: ViewerSite): Promise<object | null> =>
  new Promise(resolve => {
    const tell = (details?: object | null): void => resolve(details ?? null)
    if (site.$read(isLoggedIn)) site.$call('getMemberDetails', tell, () => tell())
    else tell()
  })

type Login = { authResponse: true; data: object | null } | { wasCancelled: true }

/** In milliseconds. */
const LONGEST_AFTER_LOGIN = 5_000
/** Some ways to log in lead through other dialogs, which don't know any more who has asked. */
const longAfterLogin = (site: ViewerSite): Promise<void> =>
  new Promise(resolve => {
    const end = site.$watch(isLoggedIn, () => {
      end()
      setTimeout(resolve, LONGEST_AFTER_LOGIN)
    })
  })

export const members = {
  smCurrentMember: ({ site }) => detailsOf(site),

  async smRequestLogin({ site, frame, data }) {
    const { mode, language, callOnCancel, checkCommunityCheckbox } = data
    const details = async (): Promise<Login> => ({ authResponse: true, data: await detailsOf(site) })
    if (site.$read(isLoggedIn)) return details()
    const answer = new Promise<Login>(resolve => {
      site.$call('showAuthenticationDialog', {
        compId: frame.id,
        appId: frame.application?.appDefinitionId,
        successCallback: () => resolve(details()),
        cancelCallback: () => resolve({ wasCancelled: true }),
        ...(mode !== undefined && { showLoginDialog: mode === 'login' }),
        ...(checkCommunityCheckbox !== undefined && { checkCommunityCheckbox }),
        ...(language && { language }),
      })
    })
    // For the member, the frame loads anew.
    frame.component.stayFor?.(Promise.race([answer, longAfterLogin(site)]))
    const said = await answer
    return 'wasCancelled' in said && !callOnCancel ? new Promise<never>(() => {}) : said
  },

  logOutCurrentMember({ site, data: { language, url } }) {
    if (!site.$read(isLoggedIn)) return { onError: 'No member is logged in' }
    const { externalBaseUrl = '' } = site.$read(viewerModel) ?? {}
    const navigateToPage = (): void => site.$call('navigateTo', { href: `${externalBaseUrl}/${url}` })
    site.$call('logout', language, undefined, undefined, url ? { navigateToPage } : undefined)
    return undefined
  },

  async authorizeMemberPages({ site }) {
    if (!site.$read(isLoggedIn)) return null
    return (await site.$call('authorizeMemberPages')) ?? refusal('Failed to get authorized pages')
  },
  refreshCurrentMember({ site }) {
    if (site.$read(isLoggedIn)) site.$call('getMemberDetails', null, undefined, true)
  },
} satisfies Partial<AppHandlers>

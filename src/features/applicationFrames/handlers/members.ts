// Applications ask who is signed in, and for the dialogs to sign in or out.
import { joinURL } from '../../../helpers/addresses/address'
import { readInstance } from '../../../helpers/visitor/instance'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { viewerModel } from '../../../view-model/input/inputModel'
import { instanceOf } from '../../../view-model/site/applicationData'
import { isLoggedIn } from '../../../view-model/site/members'
import type { Frame } from '../frame'
import type { AppHandlers } from '.'
import { refusal } from './refusal'

/** The details of the member, or null if nobody is signed in. */
const detailsOf = (site: ViewerSite, isAnew = false): Promise<object | null> =>
  new Promise(resolve => {
    const tell = (details?: object | null): void => resolve(details ?? null)
    if (site.$read(isLoggedIn)) site.$call('getMemberDetails', tell, () => tell(), isAnew)
    else tell()
  })

type Login = { authResponse: true; data: object | null } | { wasCancelled: true }

/**
 * Whether the application's renewed instance names nobody, although the page knows a member: his session has ended, as
 * while the device slept.
 */
function isSessionInDoubt(site: ViewerSite, { application }: Frame): boolean {
  const record = readInstance(instanceOf(site.$read, application))
  return site.$read(isLoggedIn) && record !== undefined && !(record['uid'] ?? record['sessionUId'])
}

export const members = {
  smCurrentMember: ({ site }) => detailsOf(site),

  async smRequestLogin({ site, frame, data }) {
    const { mode, language, callOnCancel, checkCommunityCheckbox } = data
    const details = async (isAnew?: boolean): Promise<Login> => ({
      authResponse: true,
      data: await detailsOf(site, isAnew),
    })
    const isInDoubt = isSessionInDoubt(site, frame)
    if (site.$read(isLoggedIn) && !isInDoubt) return details()
    let stopWatching = (): void => {}
    const answer = new Promise<Login>(resolve => {
      const open = (): void => {
        if (site.$read(isLoggedIn)) return resolve(details())
        // The dialog tells only the last one that has asked, and nobody if the visitor must confirm his address first.
        // What the page knew of a member before may be about somebody else.
        stopWatching = site.$watch(isLoggedIn, () => void details(true).then(resolve))
        site.$call('showAuthenticationDialog', {
          compId: frame.id,
          appId: frame.application?.appDefinitionId,
          successCallback: () => resolve(details()),
          cancelCallback: () => resolve({ wasCancelled: true }),
          ...(mode !== undefined && { showLoginDialog: mode === 'login' }),
          ...(checkCommunityCheckbox !== undefined && { checkCommunityCheckbox }),
          ...(language && { language }),
        })
      }
      if (isInDoubt) site.$call('reloadClientSpecMap', open)
      else open()
    })
    frame.component.stayFor?.(answer)
    const said = await answer
    stopWatching()
    return 'wasCancelled' in said && !callOnCancel ? new Promise<never>(() => {}) : said
  },

  logOutCurrentMember({ site, data: { language, url } }) {
    if (!site.$read(isLoggedIn)) return { onError: 'No member is logged in' }
    const { externalBaseUrl = '' } = site.$read(viewerModel) ?? {}
    const navigateToPage = (): void => site.$call('navigateTo', { href: joinURL(externalBaseUrl, url ?? '') })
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

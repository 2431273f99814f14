// Site code asks about members, and logs them in and out. Passwords go straight to the members' service: no record keeps
// them.
import { address, joinURL } from '../../../helpers/addresses/address'
import type { ViewerSite } from '../../../view-model/input/inputModel'
import { viewerModel } from '../../../view-model/input/inputModel'
import { isLoggedIn } from '../../../view-model/site/members'
import type { SiteApi } from '.'
import { codeInstance, serializeContactInfo } from './contacts'
import { request, signedBy } from './requests'
import { follow, type Link } from './ways'

interface Group {
  title?: unknown
  description?: unknown
}

/** Where a member goes after the log-out. */
function leaveTo(site: ViewerSite, link: Link): void {
  if (link.type !== 'url') return follow(site, link)
  const href = joinURL(site.$read(viewerModel).externalBaseUrl, link.url ?? '')
  site.$call('navigateToRenderedLink', { href, target: '_self' })
}

export const members = {
  smCurrentUser: ({ site }) =>
    new Promise((resolve, reject) => {
      if (!site.$read(isLoggedIn)) reject('No User is currently logged in')
      else site.$call('getMemberDetails', resolve, reject)
    }),
  async smCurrentUserRoles({ site }) {
    const path = ['_api', 'members-groups-web', 'v1', 'groups', 'users', 'current']
    const { externalBaseUrl } = site.$read(viewerModel)
    const options = { headers: signedBy(codeInstance(site)) }
    const answer = await request(site, address(externalBaseUrl, path, { include_implicit_groups: true }), options)
    const groups: readonly Group[] = answer?.groups ?? []
    return groups.map(({ title, description }) => ({ name: title, description }))
  },
  async smLoginUser({ site, data: { email = '', password = '' } }) {
    await site.$call('loginUser', { email, password })
    return true
  },
  async smRegisterUser({ site, data: { contactInfo, ...registration } }) {
    const answer = await site.$call('registerUser', { ...registration, contactInfo: serializeContactInfo(contactInfo) })
    const { status, ...memberData } = answer?.member ?? {}
    return {
      status: status === 'ACTIVE' ? 'ACTIVE' : 'PENDING',
      memberData,
      ...(answer?.approvalToken && { approvalToken: answer.approvalToken }),
    }
  },
  async smApplySessionToken({ site, data: { token = '' } }) {
    try {
      await site.$call('authenticateSession', token)
    } catch {
      throw 'sessionToken token is invalid'
    }
    return true
  },
  smForgotPassword: ({ site, data: { language } }) =>
    new Promise((resolve, reject) => {
      if (site.$read(isLoggedIn)) return reject('User is already logged in')
      site.setDialogOptions({
        dialogType: 'resetPasswordEmail',
        ...(language && { language }),
        successCallback: () => resolve(true),
        cancelCallback: () => resolve(false),
      })
    }),
  smLogout: ({ site, data }) =>
    new Promise((resolve, reject) => {
      if (!site.$read(isLoggedIn)) return reject('No member is logged in')
      const way = data.type ? { navigateToPage: () => leaveTo(site, data) } : undefined
      site.$call('logout', undefined, undefined, reject, way).then(resolve, reject)
    }),
} satisfies Partial<SiteApi>

// The site's contacts: site code adds visitors to them, and writes to them.
import { address } from '../../../helpers/addresses/address'
import { siteExtension } from '../../../helpers/addresses/platformApps'
import { rareSettings } from '../../../helpers/rareSettings'
import { isRecord } from '../../../helpers/records'
import { rendererModel, type ViewerSite, viewerModel } from '../../../view-model/input/inputModel'
import { instanceOf } from '../../../view-model/site/applicationData'
import { appsByDefinitionId } from '../../../view-model/site/appsOfItems'
import { isLoggedIn } from '../../../view-model/site/members'
import type { SiteApi } from '.'
import { request, signedBy } from './requests'

const knownFields = ['firstName', 'lastName', 'picture', 'emails', 'phones', 'labels']

/** Fields that the service doesn't know become custom ones, each by its kind. */
export function serializeContactInfo(info: Readonly<Record<string, unknown>> = {}): Record<string, unknown> {
  const entries = Object.entries(info)
  const kindOf = (value: unknown): string =>
    value instanceof Date ? 'dateValue' : typeof value === 'number' ? 'numValue' : 'strValue'
  return {
    customFields: entries
      .filter(([name]) => !knownFields.includes(name))
      .map(([name, value]) => ({ name, [kindOf(value)]: value })),
    ...Object.fromEntries(entries.filter(([name]) => knownFields.includes(name))),
  }
}

/** The instance of site code, which the services for members and contacts ask for. */
export function codeInstance(site: ViewerSite): string {
  const instance = instanceOf(site.$read, siteExtension(site.$read(rendererModel).clientSpecMap))
  if (!instance) throw 'quv code is not enabled'
  return instance
}

/** An answer may bring another session of the visitor. It counts from then on, and stays here. */
async function applySession(site: ViewerSite, answer: unknown): Promise<unknown> {
  if (!isRecord(answer) || !answer['svSession']) return answer
  const { svSession, ...rest } = answer
  site.updateSessionInfoProperty('svSession', svSession as string)
  await new Promise(resolve => site.$call('reloadClientSpecMap', resolve))
  return rest
}

/** These services answer at the site's origin. On free sites, whose address has a path, nobody answers below that. */
const post = (site: ViewerSite, path: readonly string[], instance: string, body: object): Promise<unknown> =>
  request(site, address(new URL(site.$read(viewerModel).externalBaseUrl).origin, path), {
    method: 'POST',
    headers: signedBy(instance),
    body: JSON.stringify(body),
  })

export const contacts = {
  crmApplySession: ({ site, message }) => applySession(site, message['data']),
  async crmCreateContact({ site, data: { contactInfo } }) {
    const path = ['_api', 'quv-contacts-webapp', 'v3', 'contacts']
    const contact = serializeContactInfo(contactInfo)
    return applySession(site, await post(site, path, codeInstance(site), { contact }))
  },
  async sendUserEmail({ site, data: { emailId, contactId, options, type } }) {
    const instance = instanceOf(site.$read, site.$read(appsByDefinitionId, rareSettings.mailApplication))
    if (!instance) throw 'kerrow app not installed'
    if (type === 'user' && !site.$read(isLoggedIn)) throw 'User must be logged-in in order to send an email'
    return post(site, ['_api', 'kerrow', 'v1', 'emailContact'], instance, { emailId, contactId, options })
  },
} satisfies Partial<SiteApi>

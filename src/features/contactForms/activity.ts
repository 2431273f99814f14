// Makes the record of a sent form for the hosting service.
import { address, type Query } from '../../helpers/addresses/address'
import { reportableAddress } from '../../helpers/addresses/reportable'
import { escapeText } from '../../helpers/markup/escape'
import type { ParsedUrl } from '../../page/records'

/** Details of the page and the visit. */
export interface ActivityInfo {
  currentUrl: ParsedUrl
  hubSecurityToken: number | string
  metaSiteId: string
  svSession: string | undefined
  baseUrl: string | undefined
}
export interface FilledField {
  name: string
  value: string
  label: string
}

const LONGEST_PHONE = 29
const phoneOf = (value: string): string => value.slice(0, LONGEST_PHONE)

/** All but the first word is the last name. */
function nameOf(whole: string): { first: string; last?: string } {
  const blank = whole.indexOf(' ')
  return blank > 0 ? { first: whole.slice(0, blank), last: whole.slice(blank + 1) } : { first: whole }
}

/** The contact from an older form, which has each kind of field only once. */
function contactOf(fields: readonly FilledField[]): object {
  const filled = Object.fromEntries(fields.filter(({ value }) => value).map(({ name, value }) => [name, value]))
  const { name, email, phone, address } = filled
  return {
    ...(name && { name: nameOf(name) }),
    ...(email && { emails: [{ tag: 'main', email }] }),
    ...(phone && { phones: [{ tag: 'main', phone: phoneOf(phone) }] }),
    ...(address && { addresses: [{ tag: 'main', address }] }),
  }
}

/** The contact from a newer form, which can have several fields of a kind. */
function contactOfList(fields: readonly FilledField[]): object {
  const named = (wanted: string) => fields.filter(({ name }) => name === wanted)
  const filled = (wanted: string) => named(wanted).filter(({ value }) => value)
  const [email] = named('email')
  const name = named('name')[0]?.value
  return {
    emails: [...(email ? [email] : []), ...filled('secondaryEmail')].map(({ label: tag, value }) => ({
      tag,
      email: value,
    })),
    phones: filled('phone').map(({ label: tag, value }) => ({ tag, phone: phoneOf(value) })),
    addresses: filled('address').map(({ label: tag, value }) => ({ tag, address: value })),
    ...(name && { name: nameOf(name) }),
  }
}

function summaryOf(fields: readonly FilledField[]): string {
  const [subject, message] = ['subject', 'message'].map(wanted =>
    escapeText(fields.find(({ name }) => name === wanted)?.value),
  )
  const lines = [subject && `<strong>${subject}</strong>`, message].filter(Boolean)
  return lines.join('<br>') || 'No message was received'
}

export const activityAddress = (baseUrl: string | undefined, params: Query): string =>
  address(baseUrl ?? '', ['_api', 'app-integration-bus-web', 'v1', 'activities'], params)

/** Who reports it. Each report has an id of its own. */
export const activityParams = (info: ActivityInfo, more: Query): Query => ({
  hs: info.hubSecurityToken,
  'activity-id': newId(),
  'metasite-id': info.metaSiteId,
  svSession: info.svSession ?? '',
  version: '1.0.0',
  ...more,
})
/** What happened, where and when. Each kind of activity tells more. */
export const activityPayload = (info: ActivityInfo, more: object): object => ({
  activityDetails: { additionalInfoUrl: null, summary: '' },
  activityInfo: 'activityInfo',
  activityLocationUrl: reportableAddress(info.currentUrl.full),
  activityType: 'activityType',
  contactUpdate: {},
  createdAt: new Date().toISOString(),
  ...more,
})

export const CONTACT_FORM = { 'component-name': 'ContactForm' }
export const contactMessage = (fields: readonly FilledField[], isDynamic: boolean): object => ({
  activityDetails: { additionalInfoUrl: null, summary: summaryOf(fields) },
  activityInfo: { fields: isDynamic ? fields : fields.map(({ name, value }) => ({ name, value })) },
  activityType: 'contact/contact-form',
  contactUpdate: isDynamic ? contactOfList(fields) : contactOf(fields),
})

export const contactActivity = (
  info: ActivityInfo,
  fields: readonly FilledField[],
  isDynamic: boolean,
): { url: string; body: object } => ({
  url: activityAddress(info.baseUrl, activityParams(info, CONTACT_FORM)),
  body: activityPayload(info, contactMessage(fields, isDynamic)),
})

/** Creates a random id. `randomUUID` is missing on pages that came by http. */
const newId = (): string => {
  const digits = [...crypto.getRandomValues(new Uint8Array(16))]
    .map(byte => byte.toString(16).padStart(2, '0'))
    .join('')
  return digits.replace(/^(.{8})(.{4})(.{4})(.{4})/, '$1-$2-$3-$4-')
}

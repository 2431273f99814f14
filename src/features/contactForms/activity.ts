// Makes the record of a sent form for the hosting service.
import { escapeText } from '../../helpers/markup/escape'
import { type ActivityInfo, activityAddress, activityParams, activityPayload } from '../../helpers/visitor/activity'

/**
 * A field as the visitor left it; an empty value means that nothing was written. The label reaches
 * the record only for newer forms, where it also becomes the tag of an email, phone or address.
 */
export interface FilledField {
  name: string
  value: string
  label: string
}

const LONGEST_PHONE = 29
/**
 * A longer number is cut, not refused: of 31 characters, the last two are lost.
 */
const phoneOf = (value: string): string => value.slice(0, LONGEST_PHONE)

/** All but the first word is the last name. */
function nameOf(whole: string): { first: string; last?: string } {
  // "Ann Lee" has its blank at 3 and gives Ann and Lee. With a blank at 0, or none at all (-1),
  // the whole text is the first name.
  const blank = whole.indexOf(' ')
  return blank > 0 ? { first: whole.slice(0, blank), last: whole.slice(blank + 1) } : { first: whole }
}

/** The contact from an older form, which has each kind of field only once. */
function contactOf(fields: readonly FilledField[]): object {
  // Empty values drop out here, so the spreads below add no key for them. If a name came twice,
  // the later value would win.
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
  // The first email field stays in the list even when it is empty, while further emails, phones
  // and addresses must be filled.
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
  // The summary is markup, so both texts go through escapeText before tags are put around them.
  const [subject, message] = ['subject', 'message'].map(wanted =>
    escapeText(fields.find(({ name }) => name === wanted)?.value),
  )
  // Empty parts go before the join, so a message without a subject gets no leading line break.
  const lines = [subject && `<strong>${subject}</strong>`, message].filter(Boolean)
  return lines.join('<br>') || 'No message was received'
}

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

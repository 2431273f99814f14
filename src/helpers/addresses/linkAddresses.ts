// The addresses of links that lead out of the site: mails, phones, files, and the sign-in page.
import { pickBy } from 'es-toolkit'
import { settings } from '../settings'
import { isSessionValid } from '../visitor/languages'
import { address, encoded, parseUrl, toQueryString, wellFormed } from './address'
import type { LinkFields } from './linkData'
import { safeAddress } from './safeAddress'
import type { ResolvedSiteData } from './site'

export function getEmailLink({ recipient = '', subject, body }: LinkFields['EmailLink']): string {
  // These signs would end the recipient, so they must be encoded.
  const to = recipient.trim().replace(/[?&#]/g, encoded)
  const texts = [subject && `subject=${encodedOnce(subject)}`, body && `body=${encodedOnce(body)}`].filter(Boolean)
  return `mailto:${to}${texts.length ? `?${texts.join('&')}` : ''}`
}

/** Encodes a text, except for signs that the owner has encoded already. */
const encodedOnce = (text: string): string =>
  text
    .split(/(%[0-9a-f]{2})/i)
    .map((part, index) => (index % 2 ? part : encoded(part)))
    .join('')

/** The zero in "+49 (0)30" is only for calls within the country. In Italy, it's dialled from everywhere. */
export const withoutHomeZero = (number: string): string => number.replace(/^(\W*(?:\+|00)(?!39)\d{1,3}\W*)\(0\)/, '$1')

/** The address that dials a number. "+" and "*" aren't encoded, or phones would not dial. */
export const getPhoneLink = ({ phoneNumber = '' }: LinkFields['PhoneLink']): string =>
  `tel:${encodeURI(wellFormed(withoutHomeZero(phoneNumber))).replaceAll('#', '%23')}`

export const getWhatsAppLink = ({ phoneNumber = '' }: LinkFields['WhatsAppLink']): string =>
  address(settings.whatsAppSend, [], { phone: withoutHomeZero(phoneNumber).replace(/[+\s|-]/g, '') })

type FileSite = Pick<ResolvedSiteData, 'getMetaSiteId' | 'serviceTopology'>

export function getDocumentLink({ docId = '', name, indexable }: LinkFields['DocumentLink'], site: FileSite): string {
  const file = docId.includes('/') ? docId.replace(/^\//, '') : `documents/${docId}`
  const base = `https://${site.getMetaSiteId?.()}.${site.serviceTopology.userFileDomainUrl}/${file}`
  if (/\.pdf$/i.test(docId)) return indexable === true ? `${base}?index=true` : base
  return address(base, [], { dn: name })
}

/**
 * The address of the sign-in page. Visitors who are signed in go straight to `postLoginUrl`, if that is a web address.
 */
export function getLoginLink(link: LinkFields['LoginToQuvLink'], site: ResolvedSiteData): string | undefined {
  const { postLoginUrl = '', postSignupUrl = '', dialog = 'showLogin', loginCompName } = link
  if (isSessionValid(site.cookie)) return postLoginUrl && safeAddress(postLoginUrl, ['http:', 'https:'])
  const query = {
    originUrl: site.currentUrl.full,
    postLogin: postLoginUrl,
    postSignUp: withContext(postSignupUrl, site),
    view: dialog === 'createUser' ? 'sign-up' : dialog,
    overrideLocale: site.languageCode,
  }
  const wishes = {
    sendEmail: link.sendMail,
    welcomeEmailTemplate: link.mailTemplate,
    userColor: link.userColor,
    loginCompName,
    referralInfo: loginCompName,
  }
  return settings.signInPage + toQueryString({ ...query, ...pickBy(wishes, wish => wish !== '') })
}

/** Puts the `ifcontext` parameter of this page's query into the address to open after the sign-up. */
function withContext(postSignupUrl: string, { currentUrl }: ResolvedSiteData): string {
  const queries = [currentUrl.query, parseUrl(postSignupUrl).query].flatMap(query => Object.entries(query))
  const context = queries.find(([name]) => name.toLowerCase() === 'ifcontext')?.[1].replace('#', '')
  if (context === undefined) return postSignupUrl
  return postSignupUrl.replace('{ifcontext}', () => (/^[a-z0-9]+$/i.test(context) ? context : 'illegalContextValue'))
}

// The type of quick actions, and the actions from the site's contact details.
import { toUrl } from '../../helpers/addresses/address'
import { type RenderedLink, renderLink } from '../../helpers/addresses/links'
import type { ResolvedSiteData } from '../../helpers/addresses/site'
import type { NavigationInfo, SiteMetaData } from '../../page/records'
import { contactIcons } from './icons'

export interface QuickAction {
  text?: string
  itemType?: string
  color?: string
  /** The icon's markup, which was sanitized when it arrived. */
  svgString?: string
  /**
   * Decides how the action is drawn in the bar: with a link it is an anchor, without one a button
   * that calls on the application.
   */
  link?: RenderedLink
  /** The application that has added the action. */
  appId?: string
  enabled?: boolean
  /**
   * Shown as a mere dot, never as a number; 0 means no news.
   */
  notificationCount?: number
}

/** An owner's profile at a social service. */
interface Profile {
  url?: unknown
  name?: unknown
}

/**
 * The social links are untyped data, so `contactActions` turns their fields into strings and
 * allows for null entries.
 */
interface Owner extends Pick<SiteMetaData, 'contactInfo'> {
  configuration: SiteMetaData['quickActions']['configuration']
  socialLinks: readonly unknown[]
}

/**
 * Works in two steps: it lists candidates in their display order (phone, email, address, social),
 * then renders their links and drops those that lead nowhere.
 */
export function contactActions(
  { contactInfo, configuration, socialLinks }: Owner,
  names: Record<'phone' | 'email' | 'address', string>,
  site: ResolvedSiteData,
  root: NavigationInfo,
): QuickAction[] {
  const { phone, email, address } = contactInfo
  const { phoneEnabled, emailEnabled, addressEnabled, socialLinksEnabled } = configuration
  const contacts = [
    phoneEnabled && phone && { text: names.phone, itemType: 'phone', link: { type: 'PhoneLink', phoneNumber: phone } },
    emailEnabled && email && { text: names.email, itemType: 'email', link: { type: 'EmailLink', recipient: email } },
    addressEnabled && address && { text: names.address, itemType: 'address', link: { type: 'AddressLink', address } },
    ...(socialLinksEnabled ? (socialLinks as (Profile | null)[]) : []).map(
      profile =>
        profile && {
          text: String(profile.name || hostOf(String(profile.url ?? ''))),
          itemType: 'social',
          link: { type: 'ExternalLink', url: String(profile.url ?? ''), target: '_blank' },
        },
    ),
  ]
  // Returning an empty list drops the contact. The rendered link replaces the raw description, so
  // it must come after the spread.
  return contacts.flatMap(contact => {
    const link = contact && renderLink(contact.link as Parameters<typeof renderLink>[0], site, root)
    return link && link.href ? [{ ...contact, link, svgString: contactIcons[contact.itemType] ?? '' }] : []
  })
}

/** "facebook", which fits below an icon. */
const hostOf = (url: string): string => toUrl(url)?.hostname.replace(/^www\.|\.com$/g, '') ?? ''

// The types of links in the site's data. References to other items are already replaced by those items.
import type { PageItem } from './site'

type Target = '_self' | '_blank'
type Query = Record<string, string>
interface Anchor {
  id: string
  /** The component that the link scrolls to. */
  compId?: string
}

/** The fields of each type of link. */
export interface LinkFields {
  PageLink: { pageId?: PageItem; target?: Target; queryParams?: Query; tpaInnerRoute?: string }
  /** `url` may be "/", which means the site itself. */
  ExternalLink: { url?: string; target?: Target }
  /** For the top and the bottom of a page `anchorDataId` is only an id. */
  AnchorLink: { pageId?: PageItem; anchorDataId?: Anchor | string }
  LoginToQuvLink: {
    postLoginUrl?: string
    /** "{ifcontext}" in it is replaced by that parameter of the page's query. */
    postSignupUrl?: string
    dialog?: string
    sendMail?: string
    mailTemplate?: string
    userColor?: string
    loginCompName?: string
  }
  EmailLink: { recipient?: string; subject?: string; body?: string }
  PhoneLink: { phoneNumber?: string }
  WhatsAppLink: { phoneNumber?: string }
  DocumentLink: { docId?: string; name?: string; indexable?: boolean }
  SwitchMobileViewMode: { dataMobile?: unknown }
  DynamicPageLink: {
    /** With `isTpaRoute` it is the id of an application's page. */
    routerId?: string
    innerRoute?: string
    anchorDataId?: string
    isTpaRoute?: boolean
    queryParams?: Query
    target?: Target
  }
  /** A postal address, which opens a map. */
  AddressLink: { address?: string }
  FormSubmitButtonLink: {}
}
export type LinkType = keyof LinkFields
export type LinkData = { [T in LinkType]: { type: T } & LinkFields[T] }[LinkType]

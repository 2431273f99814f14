// Links as the site's data holds them, with the items themselves in place of references.
import type { PageItem } from './site'

type Target = '_self' | '_blank'
type Query = Record<string, string>
export interface Anchor {
  id: string
  /** The component that marks the place. */
  compId?: string
}

/** The fields of each kind. */
export interface LinkFields {
  PageLink: { pageId?: PageItem; target?: Target; queryParams?: Query; tpaInnerRoute?: string }
  /** "/" is the site itself. */
  ExternalLink: { url?: string; target?: Target }
  /** The top and the bottom of a page have an id, but no item. */
  AnchorLink: { pageId?: PageItem; anchorDataId?: Anchor | string }
  LoginToQuvLink: {
    postLoginUrl?: string
    /** May hold "{ifcontext}". */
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
    /** With `isTpaRoute`, the page of an application. */
    routerId?: string
    innerRoute?: string
    anchorDataId?: string
    isTpaRoute?: boolean
    queryParams?: Query
    target?: Target
  }
  /** A place on earth. */
  AddressLink: { address?: string }
  FormSubmitButtonLink: {}
}
export type LinkType = keyof LinkFields
export type LinkData = { [T in LinkType]: { type: T } & LinkFields[T] }[LinkType]

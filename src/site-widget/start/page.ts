// What the frame's page and its address say at the start. The server has written the globals for this visitor.
import { queryOf } from '../../helpers/addresses/address'
import { isRecord, own } from '../../helpers/records'

/** The visitor's way into his conversation. The server sends the same record after a merge of visitors. */
export interface ChatInitResult {
  /** Addresses and keys of the real-time database. */
  options: { databaseURL: string; apiKey: string; authDomain: string }
  /** Signs the visitor in to it. */
  authKey: string
  messagePath: string
  presencePath: string
  location: string
  timestamp: string
  visitorId: string
  visitorInstanceId: string
  shardId: string
  isBranded: boolean
  availability?: Availability
  correlationId: string
  coreChatToken: string
  derivedChatroomId: string
}
export interface Availability {
  onlinePeriods?: readonly { start: number; end: number }[]
}

type Colors = Readonly<Record<string, { value: string }>>
/** A family, or all that the designer has chosen for a text, with its CSS. */
export type Fonts = Readonly<Record<string, string | { value?: string } | null>>
export interface SiteColor {
  name: string
  value: string
  reference?: string
}
interface WidgetComponent {
  style?: { colors?: Colors; fonts?: Fonts; unstructuredFonts?: Fonts; booleans?: Readonly<Record<string, boolean>> }
  data?: PublicData
}
/** What the owner has chosen in the chat's settings, by tab. */
interface PublicData {
  texts?: object
  layout?: object
  design?: object
  behaviour?: object
}

export interface ChatPage {
  startLoadTime?: number
  __WIDGET_MODE__?: string
  __STATICS_BASE_URL__?: string
  __EXPERIMENTS__?: Readonly<Record<string, string>>
  __SETTINGS__: {
    publicVisibility: boolean
    editorVisibility: boolean
    chatOnboarded: boolean
    businessChatEnabled: boolean
    socialChatEnabled: boolean
    widgetSenderIdentity: string
    widgetSenderData: readonly { userId: string; image: string; name: string }[] | null
  }
  __CHAT_INIT_URL__?: string
  __CHAT_INIT_RESULT__?: ChatInitResult
  __IS_LCF_MANDATORY__?: { isContact: boolean; isMandatory: boolean }
  __SITE_JSON__?: {
    pages?: { masterPage?: { widgetComponents?: Readonly<Record<string, WidgetComponent>> } }
    siteColors?: readonly SiteColor[]
    applications?: Readonly<Record<string, { appData?: PublicData }>>
  }
  __SITE_LANGUAGE__?: string
  __LOCALIZED_USER_TEXT__: { header: Readonly<Record<string, string>> }
  __INSTALLATION_DATE__?: number
  __IS_SUPPORTED_BROWSER__?: boolean
  /** Where the visitor's sign-in to the database is checked, if not at the database's usual service. */
  __IDENTITY_URL__?: string
  /** Where reports go. */
  __ERROR_REPORTS_URL__?: string
  __BI_URL__?: string
  /** The hosts of uploaded files: public ones, and those of the chat alone. */
  __PUBLIC_FILES_URL__?: string
  __PRIVATE_FILES_URL__?: string
}

export interface LanguageSettings {
  /** That of the site, which the services speak. The chat's own texts may be English: see `languageOf`. */
  lang: string
  /** For times and dates. */
  dateNumberFormat: string
  isPrimaryLanguage: boolean
}

export function readLanguageSettings(search: string, siteLanguage = 'en'): LanguageSettings {
  const query = queryOf(search)
  const lang = query['lang'] || siteLanguage
  return {
    lang: formatOf(lang) ? lang : 'en',
    dateNumberFormat: formatOf(query['dateNumberFormat'] || query['locale'] || siteLanguage) ?? 'en',
    isPrimaryLanguage: query['isPrimaryLanguage'] !== 'false',
  }
}

/** The address may say anything, and browsers refuse unknown formats with an error. */
function formatOf(locale: string): string | undefined {
  try {
    return Intl.getCanonicalLocales(locale.replaceAll('_', '-'))[0]
  } catch {
    return undefined
  }
}

/** The look of the chat on this site: its designer's choices, the site's colours, and the owner's settings. */
export function readSiteJson({ __SITE_JSON__: site }: ChatPage, chatApplication: string) {
  if (!isRecord(site)) return {}
  const component = Object.values(site.pages?.masterPage?.widgetComponents ?? {}).at(-1)
  const { colors, fonts, unstructuredFonts, booleans } = component?.style ?? {}
  return {
    styleParams: { colors, fonts: { ...fonts, ...unstructuredFonts }, booleans },
    siteColors: site.siteColors,
    publicData: { ...own(site.applications, chatApplication)?.appData, ...component?.data } as PublicData,
  }
}
export type SiteStyle = ReturnType<typeof readSiteJson>

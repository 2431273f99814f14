// The page around the frame, as the chat sees it. Nobody else in the chat talks to it.
import { connect } from '../../frames/application'
import { type PageChange, type SiteLook, TOPIC, type TopicEvent } from '../../frames/protocol'
import { address, queryOf, toUrl } from '../../helpers/addresses/address'
import { isRecord, parseJson } from '../../helpers/records'
import { settings } from '../../helpers/settings'
import { readInstance } from '../../helpers/visitor/instance'
import type { ConsentCategories } from '../../page/records'
import type { Fonts } from '../start/page'

export type Length = number | `${number}%`
export interface Size {
  width: Length
  height: Length
}
type Colors = Readonly<Record<string, { value: string }>>
interface StyleParams {
  colors?: Colors
  fonts?: Fonts
  booleans?: Readonly<Record<string, boolean>>
}
interface Member {
  status?: string
  attributes?: { privacyStatus?: string }
}
/** Whether the button in the bar on phones is shown, whether it bears a mark, and its colour. */
interface ActionButton {
  visible?: boolean
  notifications?: boolean
  color?: string
}

/** Topics on which the site's own code and other applications talk to the chat begin with this. */
const TOPICS = 'ChatWidget.'
const IS_OPEN = `${TOPICS}isOpen`

export type HostBridge = ReturnType<typeof createHostBridge>

export function createHostBridge(window: Window) {
  const page = connect(window)
  const query = queryOf(window.location.search)
  const instance = query['instance'] ?? ''
  const signed = readInstance(instance)
  const valueOf = (key: string): string => String(signed?.[key] ?? '')

  let look: Promise<SiteLook | false> | undefined
  function siteLook(): Promise<SiteLook | false> {
    look ??= page.ask('appIsAlive').catch((error: unknown) => {
      look = undefined
      throw error
    })
    return look
  }
  const getStyleParams = async (): Promise<StyleParams> =>
    (((await siteLook()) || undefined)?.style ?? {}) as StyleParams
  const currentMember = async () => (await page.ask('smCurrentMember')) as Member | null
  const getPageTitle = async (): Promise<string> => (await page.ask('siteInfo')).pageTitle ?? ''

  // The address holds the consent and the common facts of the start. Later ones come as events.
  let common = recordIn(query['commonConfig'])
  let consent = policyIn(common['consentPolicy'] ?? parseJson(query['consent-policy']))
  const commonListeners = new Set<() => void>()
  page.hear('COMMON_CONFIG_UPDATE', changed => {
    common = { ...common, ...changed }
    for (const listener of commonListeners) listener()
  })
  page.hear('CONSENT_POLICY_UPDATE', ({ policy }) => {
    consent = policyIn(policy)
    for (const listener of commonListeners) listener()
  })

  return {
    // What the address says.
    getCompId: () => query['viewerCompId'] ?? query['compId'] ?? '',
    getDeviceType: () => query['deviceType'] ?? 'desktop',
    getViewMode: () => query['viewMode'] ?? 'site',
    getInstance: () => instance,
    getInstanceId: () => valueOf('instanceId'),
    getInstanceValue: valueOf,
    getMetaSiteId: () => valueOf('metaSiteId'),
    getSiteOwnerId: () => valueOf('siteOwnerId'),
    getBiToken: () => valueOf('biToken'),
    /** The visitor, and the member that he is. */
    getAid: () => valueOf('aid'),
    getUid: () => valueOf('uid'),
    getLocale: () => query['locale'] ?? 'en',
    isInTemplate: () => signed?.['demoMode'] === true,

    // The look of the site.
    getStyleParams,
    getColorByParam: async (name: string) => (await getStyleParams()).colors?.[name]?.value,
    getSiteColors: async () => ((await siteLook()) || undefined)?.siteColors ?? [],
    isResponsive: async () => (await getStyleParams()).booleans?.['responsive'] === true,

    // The frame itself.
    resizeWindow: async ({ width, height }: Size): Promise<void> => {
      await page.ask('resizeWindow', { width, height })
    },
    /** On phones, the chat covers the whole window. */
    showFullScreen: (isFullScreen: boolean) => page.tell('setFullScreenMobile', { isFullScreen }),
    setActionButton: (button: ActionButton) => page.tell('setMobileActionBarButton', button),
    reportApplicationLoaded: () => page.tell('applicationLoaded'),
    onReady: () => page.ask('onReady'),

    // The page, and ways to others.
    getCurrentPageId: () => page.ask('getCurrentPageId'),
    getPageTitle,
    onPageNavigation: (act: (change: PageChange) => void) => page.hear('PAGE_NAVIGATION', act),
    onMetadataChange: (act: () => void) => page.hear('SITE_METADATA_CHANGED', act),
    /** The visitor has chosen the chat in the bar on phones. */
    onActionButton: (act: () => void) => page.hear('QUICK_ACTION_TRIGGERED', act),
    async getPublicData(key: string): Promise<object | undefined> {
      const found = await page.ask('getValue', { scope: 'APP', key })
      return isRecord(found) && isRecord(found[key]) ? found[key] : undefined
    },
    openModal: (url: string, size: Partial<Size>) => page.tell('openModal', { url, ...size, theme: 'BARE' }),
    async navigateToSection(section: { appDefinitionId: string; sectionId: string }, state: string): Promise<void> {
      const refused = await page.ask('navigateToSectionPage', { sectionIdentifier: section, state })
      if (refused?.error) throw new Error(refused.error.message)
    },

    // The member that the visitor is, if he has logged in.
    getUserSessionToken: () => page.ask('getUserSession'),
    currentMember,
    isPublicMember: async () => (await currentMember())?.attributes?.privacyStatus === 'PUBLIC',
    isBlockedMember: async () => (await currentMember())?.status === 'DENIED',

    // A log-in loads this frame again, and not the page around it, which therefore keeps whether the chat is open.
    keepOpen: (isOpen: boolean) => page.publish(IS_OPEN, isOpen, true),
    async wasOpen(): Promise<boolean> {
      const past = await page.ask('registerEventListener', { eventKey: TOPIC + IS_OPEN, receivePastEvents: true })
      return past?.data.at(-1)?.data === true
    },

    // Others on the site.
    publish: (topic: string, data: unknown) => page.publish(TOPICS + topic, data, true),
    /** With `withPast`, hears also what was published before, as far as it was meant to last. */
    subscribe(topic: string, withPast: boolean, act: (event: TopicEvent) => void): void {
      const name = TOPICS + topic
      if (!withPast) return void page.subscribe(name, act, false)
      // A log-in loads this frame again, and not the page around it. What the chat has heard before isn't told twice.
      let heard = 0
      page.subscribe(`${name}Heard`, () => heard++)
      page.subscribe(name, (event, place) => {
        if (place !== undefined && place < heard) return
        page.publish(`${name}Heard`, {}, true)
        act(event)
      })
    },
    trackEvent: (eventName: string, params: Readonly<Record<string, unknown>>) =>
      page.tell('trackEvent', { eventName, params }),
    reportVisitorActivity: () => page.tell('reportVisitorActivity'),

    // What the visitor allows, and what the site's reports have in common.
    getConsent: () => consent,
    getCommonConfig: (key: string): unknown => common[key],
    onCommonConfigChanged(act: () => void): () => void {
      commonListeners.add(act)
      return () => void commonListeners.delete(act)
    },
  }
}

/** The server and the frame's address use short names for the categories. */
const shortNames = {
  functional: 'func',
  analytics: 'anl',
  advertising: 'adv',
  dataToThirdParty: 'dt3',
  essential: 'ess',
}

/** Without a policy, everything is allowed. */
function policyIn(found: unknown): ConsentCategories | undefined {
  if (!isRecord(found)) return undefined
  const entries = Object.entries(shortNames).map(([name, short]) => [name, Boolean(found[name] ?? found[short])])
  return Object.fromEntries(entries)
}

const recordIn = (text: string | undefined): Record<string, unknown> => {
  const value = parseJson(text)
  return isRecord(value) ? value : {}
}

/**
 * A picture that the owner has uploaded, cut to this size by the media service. It keeps its format: a JPEG has no
 * transparent ground. Drawings and moving pictures come as they are.
 */
export function resizedPicture(uri: string, width: number, height: number): string {
  if (toUrl(uri)) return uri
  const stored = address(settings.staticFiles, ['media', ...uri.split('/')])
  const format = /\.(?:jpe?g|jpe|png)$/i.exec(uri)?.[0]
  // The service reads these commas only as they are.
  return format ? `${stored}/v1/fill/w_${width},h_${height},al_c,q_85/picture${format}` : stored
}

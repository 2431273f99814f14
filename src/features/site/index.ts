// Small states and functions that concern the whole site.
import { joinURL, parseUrl, toUrl } from '../../helpers/addresses/address'
import { getMediaUrl } from '../../helpers/look/fonts'
import { siteXForDesktop } from '../../layout/place'
import { assign, dictionary } from '../../model-runtime'
import type { ParsedUrl } from '../../page/records'
import { feature } from '../../view-model/feature'

/** The components that are on the page right now, by their ids. */
export const mountedComponents = feature({
  state: { compRefs: dictionary<unknown>() },
  setters: { setCompRefs: assign('compRefs') },
  functions: {
    updateCompRefs(components: Record<string, unknown>): void {
      this.setCompRefs(components)
    },
    /** Called after each render, because the component's size may have changed. */
    handleComponentsRender(ids: readonly string[]): void {
      this.$call('registerReLayoutPendingForComp', ...ids)
    },
  },
})

export const site = feature({
  functions: {
    getSiteXForDesktop: siteXForDesktop,
    /** The time since the page began, in milliseconds. */
    now: (): number => performance.now(),
    origin: (address: { full?: string } | undefined): string => toUrl(address?.full)?.origin ?? '',
    joinURL: (base: string | undefined, parts: string | string[]): string => joinURL(base ?? '', ...[parts].flat()),
    parseAddress: (address: string): ParsedUrl => parseUrl(address),
    getMediaUrl,
  },
})

/** Whether the whole site is hidden, because a frame or window covers it. */
export const siteRoot = feature({
  state: { siteRootHidden: false, siteRootAriaHidden: false },
  setters: { setSiteRootHiddenState: 'siteRootHidden', setSiteRootAriaHiddenState: 'siteRootAriaHidden' },
})

/** Whether a component has answered the current click already. */
export const clickAnswers = feature({
  state: { customClickOccurred: false },
  setters: { setCustomClickOccurred: 'customClickOccurred' },
})

/** The components of hidden pages that stay in the document. */
export const keptComponents = feature({
  state: { componentsToKeep: {} as Record<string, boolean> },
  setters: { updateComponentToKeep: 'componentsToKeep/*' },
})

/** Flags that turn parts of the viewer on or off. Page, host and editor can change them. */
export const renderFlags = feature({
  state: {
    allowSiteOverflow: true,
    componentPreviewStates: {} as Record<string, string>,
    componentViewMode: 'preview',
    hideSiteBackground: false,
    isComponentVisible: {} as Record<string, boolean>,
    shouldBlockGoogleMapInteraction: false,
    shouldResetTinyMenuZIndex: false,
    shouldResetSlideShowNextPrevButtonsPosition: false,
    shouldResetSubscribeFormMinMaxWidth: false,
    shouldUpdateJsonFromMeasureMap: false,
    showControllers: false,
    ignoreComponentsCollapsedProperty: [] as string[],
    ignoreComponentsHiddenProperty: [] as string[],
    isPlayingAllowed: true,
    isZoomAllowed: true,
    isSocialInteractionAllowed: true,
    isExternalNavigationAllowed: true,
    isBackToTopButtonAllowed: true,
    isQuvAdsAllowed: true,
    isSlideShowGalleryClickAllowed: true,
    isTinyMenuOpenAllowed: true,
    renderFixedPositionContainers: true,
    shouldResetGalleryToOriginalState: false,
    shouldResetComponent: true,
    siteScale: 1,
    allowShowingFixedComponents: true,
    renderFixedPositionBackgrounds: true,
    showHiddenComponents: false,
    initQuvCode: true,
    isComponentTransitionAllowed: true,
    extraSiteHeight: 0,
    shouldRenderTPAsIframe: true,
    layoutMechanism: null as string | null,
    renderSticky: true,
    renderScrollSnap: true,
  },
})
export const renderFlagsOverrides = feature({ state: {} as Record<string, unknown>, setters: { setRenderFlag: '*' } })

/** The logger as part of the model, because derived values can only read the model. */
export const logger = feature({
  state: {
    logger: {
      error: (...messages: unknown[]) => console.error(...messages),
      warn: (...messages: unknown[]) => console.warn(...messages),
      info: (...messages: unknown[]) => console.info(...messages),
      verbose: (...messages: unknown[]) => console.debug(...messages),
    },
  },
})

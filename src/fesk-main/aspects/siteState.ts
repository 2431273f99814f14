// Small states that concern the whole site, and what tests and tools may ask of it.
import { isEqual, pick } from 'es-toolkit'
import { joinURL, parseUrl } from '../../coreUtils/address'
import { getMediaUrl } from '../../coreUtils/fonts'
import { toUrl } from '../../coreUtils/address'
import type { Aspect } from '../../model-runtime'
import type { FeskInstance } from '../../view-model'

export const siteAspect: Aspect = {
  name: 'SiteAspect',
  functionLibrary: {
    getSiteXForDesktop: (siteWidth: number, screenWidth: number): number => Math.min(Math.floor((siteWidth - screenWidth) / 2), 0),
  },
}
/** Frames and full-screen windows hide the site behind them. */
export const siteRootAspect: Aspect = { name: 'SiteRootAspect', defaultModel: { siteRootHidden: false, siteRootAriaHidden: false } }
/** Whether a component has answered the current click already. */
export const feskSiteAspect: Aspect = { name: 'FeskSiteAspect', defaultModel: { customClickOccurred: false } }
export const stubAspect: Aspect = { name: 'StubAspect', defaultModel: { componentsToKeep: {} } }

export const renderFlagsAspect: Aspect = {
  name: 'RenderFlags',
  defaultModel: {
    allowSiteOverflow: true, componentPreviewStates: {}, componentViewMode: 'preview', hideSiteBackground: false, isComponentVisible: {},
    shouldBlockGoogleMapInteraction: false, shouldResetTinyMenuZIndex: false, shouldResetSlideShowNextPrevButtonsPosition: false,
    shouldResetSubscribeFormMinMaxWidth: false, shouldUpdateJsonFromMeasureMap: false, showControllers: false,
    ignoreComponentsCollapsedProperty: [], ignoreComponentsHiddenProperty: [], isPlayingAllowed: true, isZoomAllowed: true,
    isSocialInteractionAllowed: true, isExternalNavigationAllowed: true, isBackToTopButtonAllowed: true, isQuvAdsAllowed: true,
    isSlideShowGalleryClickAllowed: true, isTinyMenuOpenAllowed: true, renderFixedPositionContainers: true,
    shouldResetGalleryToOriginalState: false, shouldResetComponent: true, siteScale: 1, allowShowingFixedComponents: true,
    renderFixedPositionBackgrounds: true, showHiddenComponents: false, initQuvCode: true, isComponentTransitionAllowed: true,
    extraSiteHeight: 0, shouldRenderTPAsIframe: true, layoutMechanism: null, renderSticky: true, renderScrollSnap: true,
  },
}
export const renderFlagsOverridesAspect: Aspect = { name: 'renderFlagsOverridesAspect', defaultModel: {} }

export const addressAspect: Aspect = {
  name: 'UrlUtilsAspect',
  functionLibrary: {
    origin: (address: { full?: string } | undefined): string => toUrl(address?.full)?.origin ?? '',
    joinURL: (base: string | undefined, parts: string | string[]): string => joinURL(base ?? '', ...[parts].flat()),
    parseAddress: parseUrl,
    getMediaUrl,
  },
}

interface Mounted {
  props: Record<string, unknown>
}
const refsOf = (site: FeskInstance): Record<string, Mounted | undefined> => site.$model['ComponentsRenderAspect'].compRefs

function componentsNamed(site: FeskInstance, root: Element, name: string, filter: Record<string, unknown>): Element[] {
  const types = Object.entries(site.compClasses).flatMap(([type, { displayName }]) => (displayName?.toLowerCase() === name ? [type] : []))
  return Object.entries(site.compProps).flatMap(([id, props]) => {
    const element = types.includes(site.structure[id]?.componentType ?? '') && isEqual(pick(props, Object.keys(filter)), filter) && root.querySelector(`#${CSS.escape(id)}`)
    return element ? [element] : []
  })
}

const attributeOf = (element: Element, name: string): string | null =>
  name === 'children' ? element.innerHTML : element.getAttribute(name === 'className' ? 'class' : name)

function elementsNamed(site: FeskInstance, root: Element, displayName = '', filter: Record<string, unknown> = {}): Element[] {
  const name = displayName.toLowerCase()
  const isComponent = Object.values(site.compClasses).some(type => type.displayName?.toLowerCase() === name)
  if (isComponent) return componentsNamed(site, root, name, filter)
  return [...root.querySelectorAll(name || '*')].filter(element => Object.entries(filter).every(([key, value]) => attributeOf(element, key) === value))
}

/** Functions and private fields say nothing to a test. */
function readable(value: unknown, depth = 0): unknown {
  if (typeof value === 'function') return {}
  if (typeof value !== 'object' || value === null) return value
  if (depth > 10) return ''
  if (Array.isArray(value)) return value.map(item => readable(item, depth + 1))
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, key.startsWith('_') ? {} : readable(item, depth + 1)]))
}

/** For tests that drive a page: components by their names instead of their markup. */
export const qaAspect: Aspect<FeskInstance> = {
  name: 'QaAspect',
  functionLibrary: {
    getElementsByDisplayNameAndProps(this: FeskInstance, root: Element, name?: string, filter?: Record<string, unknown>): Element[] {
      return elementsNamed(this, root, name, filter)
    },
    getComponentsByDisplayNameAndProps(this: FeskInstance, root: Element, name?: string, filter?: Record<string, unknown>): unknown[] {
      return elementsNamed(this, root, name, filter).map(({ id }) => refsOf(this)[id])
    },
    getComponentPropsByHtmlElement(this: FeskInstance, element: Element): string {
      const props = Object.hasOwn(this.compProps, element.id) ? this.compProps[element.id] : undefined
      if (props) return JSON.stringify(readable(props))
      throw new Error(
        `You are trying to get props of a DOM component (${element.outerHTML}). use the node HTML attributes instead, or get props from the component container`,
      )
    },
    getComponentByPageAndCompId(this: FeskInstance, id: string): unknown {
      return refsOf(this)[id]
    },
    setQaAPI(target: Record<string, unknown>, qaApi: object, domSelectors: object): void {
      Object.assign(target, { qaApi, testApi: { domSelectors } })
    },
  },
}

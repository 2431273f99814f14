// Collects the data for the browser: enough to lay out the markup before page documents have loaded.
import { pick } from 'es-toolkit'
import { EMPTY_SHAPE } from '../../helpers/markup/svg'
import { isFilled, own } from '../../helpers/records'
import { dictionary, pickItems, type Read, record, value } from '../../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'
import type { DataItem, RawSeoTags, StructureNode, WarmupData } from '../../page/records'
import { data, eachMap, runtime } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { browserFlags } from '../../view-model/input/browserFlags'
import { currentUrl, input, isMobileView } from '../../view-model/input/inputModel'
import { part, partsWith } from '../../view-model/joints'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { memberDetails } from '../../view-model/site/memberDetails'
import { isPrimaryPageAllowed } from '../../view-model/site/pages'
import { hasReducedMotion } from '../../view-model/site/renderFlags'
import { currentNavigationInfo, isInSSR, primaryPage } from '../../view-model/site/site'
import { externalScripts } from '../../view-model/site/siteScripts'
import { areEntrancesOff, compBehaviors } from '../../view-model/structure/behaviors'
import { compData, isShown } from '../../view-model/structure/component'
import { frameTypes } from '../../view-model/structure/componentTypes'
import { drawnPageIds, nodesByPage } from '../../view-model/structure/pageNodes'
import { compIdsByType, structure } from '../../view-model/structure/structure'
import { landingPageAnchors } from './landingPage'
import { layoutFieldsOf } from './layoutFields'

/** The state of a feature. It is empty if the feature doesn't exist. */
const state = (aspect: string) => value($ => ($(input(aspect)) ?? {}) as Record<string, any>)
const animation = state('AnimationAspect')
const core = state('QuvappsCoreAspect')
const parts = state('AppPartAspect')
const lists = state('ListBuilderAspect')

/** The data items that layouters read. */
const layoutItems = value($ => {
  const idsOf = (node: StructureNode): string[] =>
    layoutFieldsOf(node.componentType).flatMap(field => (removeHash(node[field]) as string | undefined) || [])
  const ids = [...new Set(Object.values($(structure)).flatMap(idsOf))]
  return eachMap(name => ids.flatMap(id => $(data[name], id) ?? []))
})
const itemsOfPage = ($: Read, pageId: string) =>
  eachMap(name =>
    dictionary(
      $(layoutItems)[name].flatMap((item): [string, DataItem][] =>
        item.metaData?.pageId === pageId ? [[item.id, item]] : [],
      ),
    ),
  )

const displayedPagesData = record($ => {
  const views = $(isInSSR) ? ['DESKTOP'] : ['DESKTOP', 'MOBILE']
  const pages = $(drawnPageIds).map(id => [
    id,
    { structure: Object.fromEntries(views.map(view => [view, $(nodesByPage, id)])), data: itemsOfPage($, id) },
  ])
  return Object.fromEntries(pages) as WarmupData['layoutData']['displayedPagesData']
})

/** The anchors of the pages. Pages with grids have none. */
const anchorsMap = value($ => {
  const pages = partsWith($, 'anchorsByPage')[0]
  if (!pages || $(layoutMechanism) === 'mesh') return null
  const view = $(isMobileView) ? 'MOBILE' : 'DESKTOP'
  const anchors = Object.fromEntries($(drawnPageIds).map(id => [id, { [view]: $(pages, id) }]))
  return {
    ...anchors,
    landingPageMasterPage: { [view]: landingPageAnchors },
    ...(anchors['masterPage'] && { defaultMasterPage: anchors['masterPage'] }),
  } as Record<string, Record<string, unknown>>
})

export const layoutData = value(($): WarmupData['layoutData'] => ({
  displayedPagesData: $(displayedPagesData),
  anchorsMap: $(anchorsMap),
  ssr: {
    shouldRenderPage: true,
    aspectsComponentStructures: pickItems($(structure), node => node.parent === ASPECT_COMPS_CONTAINER_ID),
  },
  currentUrl: $(currentUrl),
  isMobileView: $(isMobileView),
  siteMemberDetails: $(memberDetails),
  isPageAllowed: $(isPrimaryPageAllowed),
  browserFlags: $(browserFlags) as unknown as Record<string, boolean>,
}))

interface Entrance {
  action?: unknown
  viewMode?: string
  [field: string]: unknown
}
const isStill = value($ => $(animation)['animationsEnabled'] === false || $(hasReducedMotion))
/** The entrances of a component, including those that site code has set. */
function entrances(id: string, pageId: string, $: Read): Entrance[] {
  const viewMode = $(isMobileView) ? 'MOBILE' : 'DESKTOP'
  const added = own($(animation)['runtimeCompAnimationsStubs'] as Record<string, Entrance>, id)
  if (added) {
    const { action, delay, duration, name, root, ...params } = added
    const current = { pageId: $(currentNavigationInfo)?.pageId, persistOnNav: false, playOnce: false }
    return [
      {
        action,
        delay,
        duration,
        name,
        params: { doubleDelayFixed: true, ...params },
        ...current,
        targetId: id,
        viewMode,
      },
    ]
  }
  const stored = (compBehaviors(id, $) as readonly Entrance[]).filter(
    item => !item.viewMode || item.viewMode === viewMode,
  )
  return stored.map(item => ({ ...item, targetId: id, persistOnNav: pageId === 'masterPage', pageId }))
}
const animationData = record(($): Record<string, { screenIn: Entrance[] }> => {
  if ($(isStill) || $(areEntrancesOff)) return {}
  const comps = $(drawnPageIds).flatMap(pageId =>
    Object.keys($(nodesByPage, pageId) ?? {}).map(id => [id, pageId] as const),
  )
  const found = comps.flatMap(([id, pageId]): [string, { screenIn: Entrance[] }][] => {
    const screenIn = entrances(id, pageId, $).filter(({ action }) => action === 'screenIn')
    return screenIn.length && isShown(id, $) ? [[id, { screenIn }]] : []
  })
  return dictionary(found)
})

/** The changes by site code, without behaviors: site code registers these again. */
const runtimeState = value($ => {
  const { data: changed, state: states } = ($(runtime) ?? {}) as { data?: object; state?: object }
  return { data: { ...changed, behaviors_data: {} }, ...(states && { state: states }) }
})

/** The requests of older applications that were answered. The browser asks for all others again. */
const arrived = (feature: Record<string, any>, stateOf: (request: any) => unknown): object =>
  pickItems(feature['metadata']?.items ?? {}, (request: unknown) => stateOf(request) === 'loaded')
/** The data of older applications. Large package descriptions are left out, because the browser can request them. */
const quvappsCoreWarmup = value($ => {
  const packages = Object.entries(($(core)['quvapps'] ?? {}) as Record<string, object>)
  const isFull = (name: string, content: object): boolean => name !== 'appbuilder' && isFilled(content)
  return Object.fromEntries(
    packages.map(([name, content]) => [name, isFull(name, content) ? { ...content, descriptor: {} } : content]),
  )
})

const tpaCompIdToAppId = record($ => {
  const ids = [...frameTypes, 'tpa.viewer.classes.TPAWorker'].flatMap(type => $(compIdsByType, type) ?? [])
  return dictionary(
    ids.flatMap((id): [string, string][] =>
      compData(id, $)?.['applicationId'] ? [[id, String(compData(id, $)!['applicationId'])]] : [],
    ),
  )
})

/** The others, such as the next page of a list, are those of the drawn page. */
const siteTags = value($ =>
  pick(($(input('rawSeoTags')) ?? {}) as RawSeoTags, ['metaTags', 'ogImageUrl', 'facebookAdminId']),
)

export const warmupData = value(
  ($): WarmupData => ({
    layoutData: $(layoutData),
    // Drawings that the server couldn't load or sanitize are left out, so that the browser loads them.
    svgShapes: pickItems($(input('VectorImageAspect/svgShapes')) ?? {}, shape => shape.content !== EMPTY_SHAPE),
    animationData: $(animationData),
    rootNavigationInfo: $(primaryPage)!,
    currentUrl: $(currentUrl),
    userWarmup: $(input('PlatformMessageHandle/userWarmup')),
    runtime: $(runtimeState),
    quvappsCoreWarmup: $(quvappsCoreWarmup),
    quvappsClassicsWarmup: {
      warmup: { failedRequests: $(parts)['failedRequests'] },
      metadata: { items: arrived($(parts), ({ state }) => state), descriptor: {}, videoThumbnails: {} },
    },
    listBuilderWarmup: { metadata: { items: arrived($(lists), state => state) } },
    tpaWidgetNativeInitData: $(input('TPAWidgetNativeAspect/props')),
    externalScripts: $(externalScripts),
    seoDebugInfo: $(input('SeoAspect/debugInfo')),
    seoSsrData: $(input('SeoAspect/ssrData')),
    siteTags: $(siteTags),
    cssData: $(input('CSSAspect/pagesCss')),
    tpaCompIdToAppId: $(tpaCompIdToAppId),
  }),
)

export default part({ warmupData })

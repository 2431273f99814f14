// What a rendered page hands on to the browser that goes on with it: enough to lay out its markup before any document arrives.
import { address } from '../../helpers/addresses/address'
import { isFilled, own } from '../../helpers/records'
import { dictionary, pickItems, record, value, type Read } from '../../model-runtime'
import { ASPECT_COMPS_CONTAINER_ID } from '../../model-runtime/constants'
import type { ApplicationEntry, ComponentLayout, DataItem, StructureNode, WarmupData } from '../../page/records'
import { data, eachMap, runtime } from '../../view-model/data/data'
import { removeHash } from '../../view-model/data/referenceFields'
import { browserFlags } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { currentUrl, effect, input, isMobileView, rendererModel, serviceTopology, type ViewerSite } from '../../view-model/input/inputModel'
import { handler, getter } from '../../view-model/props/rows'
import { applicationOfType } from '../../view-model/site/applications'
import { landingPageAnchors, layoutFlags } from '../../view-model/site/layoutFlags'
import { layoutMechanism } from '../../view-model/site/layoutSettings'
import { memberDetails } from '../../view-model/site/members'
import { isPrimaryPageAllowed } from '../../view-model/site/pages'
import { hasReducedMotion } from '../../view-model/site/renderFlags'
import { currentNavigationInfo, currentRootIds, isInSSR, primaryPage } from '../../view-model/site/site'
import { compBehaviors } from '../../view-model/structure/behaviors'
import { compData, compLayout, compProp, layoutOf } from '../../view-model/structure/component'
import { frameTypes } from '../../view-model/structure/componentTypes'
import { structureWithRefs, type Nodes } from '../../view-model/structure/pageStructure'
import { compIdsByType, structure } from '../../view-model/structure/structure'

/** Features that are not there yet have none. */
const state = (aspect: string) => value($ => ($(input(aspect)) ?? {}) as Record<string, any>)
const layout = state('LayoutAspect')
const animation = state('AnimationAspect')
const core = state('QuvappsCoreAspect')
const parts = state('AppPartAspect')
const lists = state('ListBuilderAspect')
const external = state('ExternalAspect')

const displayedPageIds = value($ => $(currentRootIds).filter(id => $(structure, id)))

/** Each page is laid out by itself, so the container of pages comes without them. */
const nodesByPage = record(($): Record<string, Nodes> => {
  const pages = dictionary($(displayedPageIds).map((id): [string, Nodes] => [id, dictionary()]))
  const hasLayoutItems = $(isOpen, 'bv_migrateAbsoluteLayoutToDataMaps')
  for (const node of Object.values($(structure))) {
    const page = own(pages, node.metaData?.pageId)
    if (!page) continue
    const found = hasLayoutItems && compLayout(node.id, $)
    page[node.id] = { ...node, ...(found && { layout: found }), ...(node.id === 'SITE_PAGES' && { components: [] }) }
  }
  return pages
})

/** Of the data only what layouters read: they say by component type which fields of a node lead there. */
const layoutItems = value($ => {
  const fieldsByType = ($(layout)['layoutProps'] ?? {}) as Record<string, (keyof StructureNode)[]>
  const idsOf = (node: StructureNode): string[] =>
    (own(fieldsByType, node.componentType) ?? []).flatMap(field => (removeHash(node[field]) as string | undefined) || [])
  const ids = [...new Set(Object.values($(structure)).flatMap(idsOf))]
  return eachMap(name => ids.flatMap(id => $(data[name], id) ?? []))
})
const itemsOfPage = ($: Read, pageId: string) =>
  eachMap(
    name => dictionary(
      $(layoutItems)[name].flatMap((item): [string, DataItem][] => (
        item.metaData?.pageId === pageId ? [[item.id, item]] : []
      )),
    ),
  )

const displayedPagesData = record($ => {
  const views = $(isInSSR) ? ['DESKTOP'] : ['DESKTOP', 'MOBILE']
  const pages = Object.entries($(nodesByPage)).map(([id, nodes]) => [
    id, { structure: Object.fromEntries(views.map(view => [view, nodes])), data: itemsOfPage($, id) },
  ])
  return Object.fromEntries(pages) as WarmupData['layoutData']['displayedPagesData']
})

const section = (name: string): string => `wysiwyg.viewer.components.${name}`
const sections = ['HeaderContainer', 'SiteRegionContainer', 'PagesContainer', 'FooterContainer'].map(section)
/** On phones the parts of the frame may follow each other without a gap. */
const isTight = value($ => {
  if (!$(isMobileView) || $(layout)['masterPagesSectionsTight'] === true) return true
  const nodes = Object.values($(structureWithRefs))
  if (nodes.some(node => node.componentType === section('SiteRegionContainer'))) return true
  const boxes = sections.flatMap(
    type => nodes.filter(node => node.componentType === type),
  ).map((node): ComponentLayout => layoutOf(node, $) ?? {})
  return boxes.every(({ y = 0, height = 0 }, index) => !boxes[index + 1] || y + height === boxes[index + 1]!.y)
})

const requireFn = handler('requireSync')
const getLockedComps = getter(value($ => $(layout)['lockedCompsForEnforceAnchors']))
const getIsGeneratingAnchors = getter(value($ => $(layout)['isGeneratingAnchors']))
/** Only a layout engine can work them out, and only where it lays out by them. */
const generatedAnchors = effect(generateAnchors, $ => {
  if (!$(input('LayoutAspect')) || $(layoutMechanism) === 'mesh') return false
  const site = {
    requireFn: $(requireFn),
    flags: $(layoutFlags),
    siteTheme: $(data.theme_data),
    componentTemplateId: $(input('RepeatersTemplatesAspect/repeaterToTemplateItem')),
    viewMode: $(isMobileView) ? 'MOBILE' : 'DESKTOP',
    shouldApplyMobileTightLayout: $(isTight),
    getLockedComps: $(getLockedComps),
    getIsGeneratingAnchors: $(getIsGeneratingAnchors),
  }
  return [Object.entries($(nodesByPage)).map(([pageId, pageComps]) => ({ ...site, pageId, pageComps }))]
})
function generateAnchors(this: ViewerSite, requests: { pageId: string }[]): Record<string, unknown> {
  return Object.fromEntries(requests.map(request => [request.pageId, this.$call('generateAnchors', request)]))
}
const anchorsMap = value($ => {
  const anchors = $(generatedAnchors) as Record<string, object> | undefined
  if (!anchors) return null
  const landingPageMasterPage = { [$(isMobileView) ? 'MOBILE' : 'DESKTOP']: landingPageAnchors }
  return {
    ...anchors, landingPageMasterPage, ...(anchors['masterPage'] && { defaultMasterPage: anchors['masterPage'] }),
  } as Record<string, Record<string, unknown>>
})

export const layoutData = value(($): WarmupData['layoutData'] => ({
  displayedPagesData: $(displayedPagesData),
  anchorsMap: $(anchorsMap),
  ssr: { shouldRenderPage: true, aspectsComponentStructures: pickItems($(structure), node => node.parent === ASPECT_COMPS_CONTAINER_ID) },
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
/** How a component comes in. Site code may have given it another way. */
function entrances(id: string, pageId: string, $: Read): Entrance[] {
  const viewMode = $(isMobileView) ? 'MOBILE' : 'DESKTOP'
  const added = own($(animation)['runtimeCompAnimationsStubs'] as Record<string, Entrance>, id)
  if (added) {
    const { action, delay, duration, name, root, ...params } = added
    const current = { pageId: $(currentNavigationInfo)?.pageId, persistOnNav: false, playOnce: false }
    return [{ action, delay, duration, name, params: { doubleDelayFixed: true, ...params }, ...current, targetId: id, viewMode }]
  }
  const stored = (compBehaviors(id, $) as readonly Entrance[]).filter(item => !item.viewMode || item.viewMode === viewMode)
  return stored.map(item => ({ ...item, targetId: id, persistOnNav: pageId === 'masterPage', pageId }))
}
const animationData = record(($): Record<string, { screenIn: Entrance[] }> => {
  if ($(isStill)) return {}
  const comps = Object.entries($(nodesByPage)).flatMap(([pageId, nodes]) => Object.keys(nodes).map(id => [id, pageId] as const))
  const found = comps.flatMap(([id, pageId]): [string, { screenIn: Entrance[] }][] => {
    const screenIn = entrances(id, pageId, $).filter(({ action }) => action === 'screenIn')
    const { isHidden, isCollapsed } = compProp(id, $) as Partial<Record<string, boolean>>
    return screenIn.length && !isHidden && !isCollapsed ? [[id, { screenIn }]] : []
  })
  return dictionary(found)
})

/** Site code brings its behaviors anew. */
const runtimeState = value($ => {
  const { data: changed, state: states } = ($(runtime) ?? {}) as { data?: object; state?: object }
  return { data: { ...changed, behaviors_data: {} }, ...(states && { state: states }) }
})

/** Descriptions of packages are large, and quickly asked for again. */
const quvappsCoreWarmup = value($ => {
  const packages = Object.entries(($(core)['quvapps'] ?? {}) as Record<string, object>)
  const isFull = (name: string, content: object): boolean => name !== 'appbuilder' && isFilled(content)
  return Object.fromEntries(packages.map(([name, content]) => [name, isFull(name, content) ? { ...content, descriptor: {} } : content]))
})

/** Where a file of the site's own code is served. */
const siteCodeAddress = value($ => {
  const { quvCodeModel, previewMode } = $(rendererModel)
  const { instance = '', instanceId = '' } = (applicationOfType($, 'siteextension') ?? {}) as Partial<ApplicationEntry>
  const codeAppId = (quvCodeModel as { appData?: { codeAppId?: string } } | undefined)?.appData?.codeAppId ?? ''
  const domain = $(serviceTopology).quvCloudBaseDomain
  return (file: string): string => {
    const path = file.replace(/^public\//, '').split('/')
    const noUmd = { 'no-umd': true }
    if (previewMode) return address(
      `https://${instanceId}.dev.${domain}`, path, { viewMode: 'preview', instance, gridAppId: codeAppId, ...noUmd },
    )
    return address(`https://${instanceId}.static.pub.${domain}`, ['static', 'v2', codeAppId, instanceId, ...path], noUmd)
  }
})
const externalScripts = value($ => {
  const { externalQuvCodeScripts = {}, externalScripts: others } = $(external)
  return { ...Object.fromEntries(Object.keys(externalQuvCodeScripts).map(file => [$(siteCodeAddress)(file), true])), ...others }
})

const tpaCompIdToAppId = record($ => {
  const ids = [...frameTypes, 'tpa.viewer.classes.TPAWorker'].flatMap(type => $(compIdsByType, type) ?? [])
  return dictionary(
    ids.flatMap((id): [string, string][] => (
      compData(id, $)?.['applicationId'] ? [[id, String(compData(id, $)!['applicationId'])]] : []
    )),
  )
})

export const warmupData = value(($): WarmupData => ({
  layoutData: $(layoutData),
  svgShapes: $(input('VectorImageAspect/svgShapes')),
  animationData: $(animationData),
  rootNavigationInfo: $(primaryPage)!,
  currentUrl: $(currentUrl),
  userWarmup: $(input('PlatformMessageHandle/userWarmup')),
  runtime: $(runtimeState),
  quvappsCoreWarmup: $(quvappsCoreWarmup),
  quvappsClassicsWarmup: {
    warmup: { failedRequests: $(parts)['failedRequests'] },
    metadata: { items: $(parts)['metadata']?.items, descriptor: {}, isCategoriesLoaded: false, videoThumbnails: {} },
  },
  listBuilderWarmup: { warmup: { requestFailed: $(lists)['requestFailed'] }, metadata: $(lists)['metadata'] },
  tpaWidgetNativeInitData: $(input('TPAWidgetNativeAspect/props')),
  externalScripts: $(externalScripts),
  seoDebugInfo: $(input('SeoAspect/debugInfo')),
  seoSsrData: $(input('SeoAspect/ssrData')),
  cssData: $(input('CSSAspect/pagesCss')),
  tpaCompIdToAppId: $(tpaCompIdToAppId),
}))

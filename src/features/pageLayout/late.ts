// Lays the page out after each render that may have changed a size, before the browser shows it.
import { everydayLayouters } from '../../components/layouters'
import { nextTask } from '../../frames/nextTask'
import type { ToParent } from '../../frames/protocol'
import { own } from '../../helpers/records'
import { patiently } from '../../helpers/visitor/patience'
import { addedLayouters } from '../../layout/added'
import type { Layouter, LayoutSite } from '../../layout/layouter'
import type { HoldPlace } from '../../layout/readersPlace'
import { byType, type LayoutResult, type ServerLayout } from '../../layout/run'
import { layOutChanged, layOutSome, wasThere } from '../../layout/unchanged'
import { Latecomer, value } from '../../model-runtime'
import { QUERY_TO_MAP_NAME } from '../../model-runtime/constants'
import type { StructureNode } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { detectedBrowser, isMobileDevice, isTablet, windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { effect, input, isMobileView, kept, type ViewerSite } from '../../view-model/input/inputModel'
import { part, partsWith } from '../../view-model/joints'
import { dataRequirementsState } from '../../view-model/requirements'
import { layoutMechanism, layoutSettings } from '../../view-model/site/layoutSettings'
import { isPrimaryPageAllowed } from '../../view-model/site/pages'
import { bannerHeight, siteX } from '../../view-model/site/screen'
import {
  isInSSR,
  isPreview,
  isResponsive,
  isVidEziz,
  popupPageId,
  primaryPageId,
  siteWidth,
} from '../../view-model/site/site'
import { compClasses } from '../../view-model/structure/classes'
import { compMeasures, layoutOf } from '../../view-model/structure/component'
import { drawnPageIds, landingMasterPage } from '../../view-model/structure/pageNodes'
import { compIdsByType, structure } from '../../view-model/structure/structure'
import { startWaitingFrames } from '../../view-model/waitingFrames'
import { openAddressesInMaps } from './addressLinks'
import { anchorsByPage, keepLastAnchors } from './anchors'
import { layoutOfElement } from './elementLayouts'

const layout = input('LayoutAspect')
const mounted = input('ComponentsRenderAspect/compRefs')

const canRun = value($ => {
  if ($(isInSSR) || $(isResponsive) || !$(dataRequirementsState)) return false
  return !$(isPrimaryPageAllowed) || [$(primaryPageId), $(popupPageId)].every(id => !id || $(mounted, id))
})
const hasCause = value($ => {
  const { pendingReLayoutComps, fontLoaded, windowResized } = $(layout)
  return fontLoaded || windowResized || Object.keys(pendingReLayoutComps).length > 0
})

/**
 * The run is a microtask, so that it comes after the render of the same change. Markup of the server that has just been
 * adopted stands where it belongs, so its first run is a task of its own.
 */
const nextRun = effect(planRun, $ => $(canRun) && $(hasCause) && [])
function planRun(this: ViewerSite): void {
  const run = (): void => void (this.$read(canRun) && runLayout(this))
  const task = this.$read(currentTask)
  if (!task.runs++) void nextTask().then(() => (task.runs = 0))
  const isNext = task.runs <= MOST_RUNS && (this.$read(layout).measureMap || !isAdopted(this))
  if (isNext) queueMicrotask(run)
  else void nextTask().then(run)
}
/** An application's widget may answer each run with another change. In one task, the page would never answer again. */
const MOST_RUNS = 20
const currentTask = kept(() => ({ runs: 0 }))
function isAdopted({ $read }: ViewerSite): boolean {
  const page = $read(windowObject)?.document.getElementById($read(primaryPageId) ?? '')
  return page ? wasThere(page) : false
}

const resizes = input('ScreenDimensionsAspect/resizeCounter')
const afterResize = effect('setWindowResized', $ => $(resizes) > 0 && [true, $(resizes)])

/**
 * Who reads further down by now needs it before the owner's code closes its answers above him, right after the first
 * run.
 */
const textSizes = effect(followTexts, $ => {
  const { layoutCounter } = $(layout)
  return (layoutCounter > 0 || Number($(windowObject)?.scrollY) > 0) && [layoutCounter]
})
function followTexts(this: ViewerSite, layoutCounter: number): void {
  const window = this.$read(windowObject)
  if (!window) return
  const state = this.$read(reader)
  // Asked for once, not after each run.
  state.code ??= patiently(window, () => import('./textSizes'))
  if (!layoutCounter) return
  void state.code.then(({ watchTexts, placeHolder }) => {
    watchTexts(this, window.document)
    state.hold ??= placeHolder(window.document)
  })
}
/** Keeps the reader's place, once that code is there. */
const reader = kept((): { code?: Promise<typeof import('./textSizes')>; hold?: HoldPlace } => ({}))

/** Tells the site's height to a page that shows it in an iframe. */
const heightForParent = effect(tellParent, $ => {
  const siteHeight = $(compMeasures, 'masterPage')?.['height']
  return !$(isPreview) && !$(isInSSR) && typeof siteHeight === 'number' && siteHeight > 0 && [siteHeight]
})
function tellParent(this: ViewerSite, siteHeight: number): void {
  const parent = this.$call('getParentWindow', this.$read(windowObject))
  if (parent) this.$call('postWindowMessage', parent, { siteHeight } satisfies ToParent, '*')
}

/** Calls the registered layout functions of elements in every run. */
const ofElement: Layouter = {
  types: [],
  measure: component => layoutOfElement(component.node)?.(component.node, component),
  patch: (_, write) => write?.(),
}

const ownLayouters = value(
  ($): readonly Layouter[] => [...everydayLayouters, ...partsWith($, 'layouters').flat()],
  everydayLayouters,
)
/** Those of packages come with the classes, before the feature's part may join. */
const layoutersNow = ({ $read }: ViewerSite): Layouter[] => [...new Set([...$read(ownLayouters), ...addedLayouters])]
/** Requests a new layout for components whose layouter has loaded since the last run. */
const newLayouters = effect('registerReLayoutPendingForComp', $ => {
  const { lastLayouters } = $(layout)
  const added = lastLayouters ? $(ownLayouters).filter(layouter => !lastLayouters.includes(layouter)) : []
  const ids = added.flatMap(({ types }) => types.flatMap(type => $(compIdsByType, type) ?? []))
  return ids.length > 0 && ids
})

function siteOf({ $read, $call }: ViewerSite): LayoutSite {
  const nodes = $read(structure)
  const frame = $read(landingMasterPage)
  const resolved = new Map<string, StructureNode>()
  const node = (id: string): StructureNode | undefined => {
    // Pages are laid out separately, so their container has no children here.
    const found = id === 'SITE_PAGES' && nodes[id] ? { ...nodes[id], components: [] } : (own(frame, id) ?? nodes[id])
    if (!found?.layoutQuery) return found
    if (!resolved.has(id)) resolved.set(id, { ...found, ...{ layout: layoutOf(found, $read) ?? {} } })
    return resolved.get(id)
  }
  return {
    mechanism: $read(layoutMechanism),
    isMobileView: $read(isMobileView),
    isMobileDevice: $read(isMobileDevice),
    fitsBodyToTablet: $read(isTablet) && $read(isVidEziz),
    siteWidth: $read(siteWidth),
    siteX: $read(siteX),
    bannerHeight: $read(bannerHeight),
    primaryPageId: $read(primaryPageId) ?? '',
    settings: $read(layoutSettings),
    node,
    item: (owner, query) => itemOf($read, QUERY_TO_MAP_NAME[query], owner[query]),
    anchors: rootId => $read(anchorsByPage, rootId),
    isOpen: experiment => Boolean($read(isOpen, experiment)),
    isToCome: type => ($read(compClasses, type) as unknown) === Latecomer,
    reportBI: (event, values) => void $call('reportBI', event, values),
  }
}

const requestOf = (site: ViewerSite, document: Document) => ({
  site: siteOf(site),
  layouters: byType(layoutersNow(site)),
  document,
  report: (failure: Error, compId: string) => void site.$call('captureError', failure, { tags: { compId } }),
  roots: [...site.$read(drawnPageIds), ...['SITE_BACKGROUND', 'QUV_ADS'].filter(id => site.$read(structure, id))],
})

export const layOutMarkup = (site: ViewerSite, document: Document, layOutPage: ServerLayout): void =>
  layOutPage({ ...requestOf(site, document), isOnServer: true })

function runLayout(site: ViewerSite): void {
  const { document } = site.$read(windowObject) ?? {}
  if (!document) return
  const { pendingReLayoutComps, fontLoaded, windowResized, fullLayoutNeeded, measureMap, layoutCounter, ...state } =
    site.$model.LayoutAspect
  try {
    const stay = !windowResized && measureMap && site.$read(reader).hold?.(measureMap)
    const pending = Object.keys(pendingReLayoutComps)
    const request = {
      ...requestOf(site, document),
      ofElement,
      last: measureMap,
      measuresItself: (node: Element) => layoutOfElement(node) !== undefined,
      locked: state.lockedCompsForEnforceAnchors,
      isMasterPageOnly: !state.isEnforcingAnchors,
    }
    const layOutWhole = (isForced: boolean): LayoutResult =>
      layOutChanged({
        ...request,
        ids: Object.keys(site.$read(structure)),
        // At first, all components have just been drawn or adopted.
        changed: measureMap ? pending : [],
        plain: everydayLayouters,
        isForced,
      })
    // A scroll bar that has come or gone changes the width without a resize.
    const hasOtherWidth = document.body.clientWidth !== measureMap?.clientWidth
    const isWhole = fontLoaded || windowResized || fullLayoutNeeded || hasOtherWidth
    const first = isWhole
      ? layOutWhole(windowResized || (fullLayoutNeeded && measureMap !== undefined))
      : layOutSome({ ...request, only: pending })
    // The run itself may make the page higher than the window. Where it takes a scroll bar away, nothing is repeated: the
    // bar could come back forever.
    const result = document.body.clientWidth < first.measures.clientWidth ? layOutWhole(true) : first
    const { os } = site.$read(detectedBrowser)
    if (os.android && os.phone) openAddressesInMaps(document)
    startWaitingFrames(site, document)
    site.$runInBatch(() => {
      site.setMeasureMap(result.measures)
      site.setReLayoutedComps(result.laidOut)
      finish()
    })
    if (stay) stay()
  } catch (error) {
    // The measures of the last run stay. The next change starts another run.
    site.$call('captureError', new Error('The page could not be laid out.', { cause: error }))
    site.$runInBatch(finish)
  }
  function finish(): void {
    site.$call('reportInteractive', layoutCounter)
    // Components that were added during the run stay in the list for the next one.
    const now = site.$model.LayoutAspect.pendingReLayoutComps
    site.setPendingReLayoutComps(Object.fromEntries(Object.entries(now).filter(([id]) => !pendingReLayoutComps[id])))
    site.setFontLoaded(false)
    site.setWindowResized(false)
    site.setFullLayoutNeeded(false)
    site.setLastLayouters(layoutersNow(site))
    site.setLayoutCounter(layoutCounter + 1)
  }
}

export default part({
  anchorsByPage,
  effects: [keepLastAnchors, nextRun, afterResize, textSizes, heightForParent, newLayouters],
  shared: { layOutMarkup, runLayout, siteOf },
})

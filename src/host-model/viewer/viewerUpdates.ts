// Updates the running viewer: with pages that arrive later, the other view, and data that the server has prepared.
import { isFilled } from '../../helpers/records'
import type { NavigationInfos, WarmupData } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import type { RuntimeStore, ViewerSite } from '../../view-model/input/inputModel'
import { type DataMapName, isAlike } from '../kernel'
import { isOtherPageDrawn, navigationInfos } from '../navigation'
import { type LoadedPage, mergePages } from '../pageRecord'
import { platformModel, siteCodePackage } from '../platform'
import type { EmptyWarmup, HostInstance } from '../state'
import { VIEWER, type ViewerPackage } from '../viewerPackage'

/** Adds a page in one batch. Items that the viewer has already are kept, because they may have changed since. */
export function addPageStructureAndData(page: LoadedPage, pageId: string, viewer: ViewerSite): true {
  const { structure, data } = viewer.$model
  if (structure[pageId]) return true
  viewer.$runInBatch(() => {
    for (const [name, items] of Object.entries(page.data) as [DataMapName, LoadedPage['data'][DataMapName]][]) {
      for (const [id, item] of Object.entries(items)) if (!data[name]?.[id]) viewer.updateDataItem(name, id, item)
    }
    for (const [language, { data: translated }] of Object.entries(page.translations ?? {})) {
      const items = Object.entries(translated.document_data)
      for (const [id, item] of items) viewer.updateTranslationDataItem(language, id, item)
    }
    for (const [id, result] of Object.entries(page.meshResults ?? {})) viewer.updateMeshResults(id, result)
    for (const [id, node] of Object.entries(page.structure)) if (!structure[id]) viewer.updateComponent(id, node)
  })
  return true
}

export const viewerUpdates = {
  addPages(viewer: FeskInstance, pages: Record<string, LoadedPage>): boolean {
    for (const [id, page] of Object.entries(pages)) addPageStructureAndData(page, id, viewer)
    return true
  },

  giveClasses(
    this: HostInstance,
    viewer: FeskInstance,
    packages: Record<string, unknown>,
    types: readonly string[],
  ): boolean {
    const { afterFirstClientRender: isDrawn } = viewer.$model
    // The pages of the other view are all drawn anew.
    const isAwaited = !isDrawn || this.$model.pagesLoadingModel.sitePagesVersion > 0 || !isShown(this, viewer)
    ;(packages[VIEWER] as ViewerPackage).loadRegisteredCompClasses(viewer, packages, types, isAwaited)
    return true
  },

  setFormFactor: (viewer: FeskInstance, formFactor: string): void => viewer.setFormFactor(formFactor),

  replaceFeskStructure(
    this: HostInstance,
    viewer: FeskInstance,
    pages: LoadedPage[],
    isMobileView: boolean,
    version: number,
  ): boolean {
    if (viewer.$model.viewModeSwitchCount?.count === version) return false
    viewer.$runInBatch(() => {
      viewer.setLayoutCounter(0)
      viewer.replaceStructure(mergePages(pages).structure)
      viewer.setViewModeSwitchCount(version)
      viewer.setIsMobileView(isMobileView)
      tellPlatform(this, viewer)
    })
    return true
  },

  /** The contexts of the next page are told with it. */
  tellLateContexts(this: HostInstance, viewer: FeskInstance): void {
    if (!isShown(this, viewer)) return
    const { platformModel } = viewer.$model
    // A page that is shown without its code doesn't wait for it any more.
    const isDrawn = platformModel.isDrawn || !platformModel.hasPlatform
    viewer.$runInBatch(() => tellPlatform(this, viewer, isDrawn))
  },

  /** Passes on the drawings, lists, head tags and scripts that the server has already loaded. */
  handWarmupOver(this: HostInstance, viewer: FeskInstance, data: WarmupData | EmptyWarmup): void {
    if (data.runtime === 'EMPTY' || this.$read(isOtherPageDrawn)) return
    const { svgShapes, externalScripts, seoDebugInfo, seoSsrData, runtime, ...lists } = data as WarmupData
    viewer.$runInBatch(() => {
      // Site code that has run on the server changed the page there.
      if (Object.values((runtime as RuntimeStore | undefined)?.data ?? {}).some(isFilled))
        viewer.setSsrRuntime(runtime as RuntimeStore)
      // Loading the drawings again would take longer than the first render, which must match the server's markup.
      if (isFilled(svgShapes)) viewer.setSvgShapes(svgShapes)
      if (isFilled(externalScripts)) viewer.setScriptsRenderedInSsr(externalScripts)
      if (isFilled(seoDebugInfo)) viewer.pushToDebugInfo('ssr', seoDebugInfo)
      if (isFilled(seoSsrData)) viewer.setSeoSsrData(seoSsrData)
      if (lists.quvappsCoreWarmup) viewer.setQuvapps(lists.quvappsCoreWarmup)
      if (lists.listBuilderWarmup) viewer.setListBuilderWarmupData(lists.listBuilderWarmup)
      const parts = viewer.$model.AppPartAspect
      if (lists.quvappsClassicsWarmup) viewer.setQuvappsClassicsWarmupData({ ...parts, ...lists.quvappsClassicsWarmup })
    })
  },
}

/** What each page shows: the same page has another content for another route, and in another language. */
const contentsOf = ({ primaryPage, popupPage }: NavigationInfos): unknown[] =>
  [primaryPage, popupPage].map(page => [page?.pageId, page?.innerRoute, page?.queryParams?.['lang']])
/** Whether the viewer shows the pages that the visitor wants to see, and none of them is still to come. */
const isShown = (host: HostInstance, viewer: FeskInstance): boolean =>
  isAlike(contentsOf(viewer.$model.navigationInfos), contentsOf(host.$read(navigationInfos)))

/** Tells the viewer which code runs on the shown pages, and ends that of pages that were left. Called in a batch. */
export function tellPlatform(host: HostInstance, viewer: FeskInstance, isDrawn = false): void {
  viewer.setHasPlatform(host.$read(platformModel).hasPlatform)
  viewer.setIsDrawn(isDrawn)
  host.$read(siteCodePackage)?.tell?.(viewer, isDrawn)
}

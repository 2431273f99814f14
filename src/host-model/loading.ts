// Fetches what the host model finds missing, and puts it into its state. What can't be had is settled, too.
import { own } from '../helpers/records'
import { errorPages } from '../helpers/settings'
import type { PageDocument } from '../page/records'
import { createPageFetcher } from './fetchPage'
import { navigationInfos, navigationUrl } from './navigation'
import { pageRequests, type PageRequest } from './pageAddresses'
import { errorOf, inTime, twice, type HostServices } from './services'
import type { HostInstance } from './state'
import { VIEWER, type ViewerPackage } from './viewerPackage'

export interface LoadingOptions extends HostServices {
  /** Nothing can be shown without it. */
  onFatal(error: unknown): void
  /** The viewer's code is there. Nobody has used it yet. */
  onViewer(viewer: ViewerPackage): void
  /** Inside the editor. */
  fetchPageFromDs?: ((pageId: string, viewMode: string) => Promise<PageDocument>) | undefined
}

/** Packages of tools start with a call. */
const starters: Record<string, string> = {
  componentsPreviewExtensions: 'extendCompClasses',
  qaAutomation: 'initWithoutSiteModel',
}
/** How long the page waits for a package that it can do without. */
const PATIENCE = 10_000

export function createLoadingLibrary({ onFatal, onViewer, fetchPageFromDs, ...services }: LoadingOptions) {
  const { loader, logger } = services
  const fetchPage = fetchPageFromDs
    ? ({ pageId, viewMode }: PageRequest) => fetchPageFromDs(pageId, viewMode.toUpperCase())
    : createPageFetcher(services)
  let askedPages: readonly PageRequest[] = []
  const askedPackages = new Set<string>()

  async function loadViewer(host: HostInstance): Promise<void> {
    try {
      const viewer = (await twice(() => loader.load(VIEWER), services)) as ViewerPackage
      onViewer(viewer)
      host.setPackage(VIEWER, viewer)
    } catch (error) {
      onFatal(error)
    }
  }

  async function loadPackage(host: HostInstance, name: string): Promise<void> {
    const arrival = twice(() => loader.load(name), services).then(module => {
      const start = (module as Record<string, unknown> | undefined)?.[starters[name] ?? '']
      if (typeof start === 'function') start()
      host.setPackage(name, module || name)
    })
    try {
      await inTime(arrival, PATIENCE, services)
    } catch (error) {
      // Its components stay away, until it comes after all.
      logger.captureError(error, { tags: { package: name } })
      host.setPackage(name, {})
    }
  }

  return {
    loadPackages(this: HostInstance, names: string[]): void {
      for (const name of names) {
        if (askedPackages.has(name)) continue
        askedPackages.add(name)
        void (name === VIEWER ? loadViewer(this) : loadPackage(this, name))
      }
    },

    /** A page that fails leaves the list, and is asked for again when somebody wants it again. */
    requestPages(this: HostInstance, requests: readonly PageRequest[], getFixerParams: () => object): void {
      const added = requests.filter(request => !askedPages.includes(request))
      askedPages = requests
      for (const request of added) {
        // Since then the device may have been turned into another, which wants other documents.
        const isWanted = () => this.$read(pageRequests, request.pageId) === request
        fetchPage(request, getFixerParams).then(
          document => isWanted() && pageArrived(this, request.pageId, document),
          error => isWanted() && pageFailed(this, request.pageId, error),
        )
      }
    },
  }

  function pageArrived(host: HostInstance, pageId: string, document: PageDocument): void {
    const { additionalPagesToLoad, sitePagesVersion } = host.$model.pagesLoadingModel
    // The frame comes a second time only when everything does.
    if (pageId === 'masterPage' && host.$model.viewerLoaded) host.setSitePagesVersion(sitePagesVersion + 1)
    host.setPageRawContent(pageId, document)
    own(additionalPagesToLoad, pageId)?.successCallback?.(document)
  }

  /** A page that fails shows an error page in its place. A new click asks for it again. */
  function pageFailed(host: HostInstance, pageId: string, error: unknown): void {
    const failure = errorOf(error)
    if (pageId === 'masterPage' && !host.$model.feskInstance) return onFatal(failure)
    logger.captureError(failure, { tags: { pageId } })
    const extra = own(host.$model.pagesLoadingModel.additionalPagesToLoad, pageId)
    if (extra) {
      host.setAdditionalPageToLoad(pageId, undefined)
      extra.errCallback?.(error)
    }
    const { primaryPage, popupPage } = host.$read(navigationInfos)
    if (popupPage?.pageId === pageId) host.setNavigationInfos({ ...(primaryPage && { primaryPage }) })
    if (primaryPage?.pageId === pageId) {
      const address = host.$read(navigationUrl)
      host.setNavigationInfos({ primaryPage: { ...primaryPage, pageId: errorPages.INTERNAL_ERROR, address } })
    }
  }
}

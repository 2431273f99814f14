// Loads the missing packages and page documents, and puts them into the host model's state. If one can't be loaded, an
// empty package or an error page takes its place, so that the page doesn't wait for ever.
import { own } from '../helpers/records'
import { evenOffline, patiently } from '../helpers/visitor/patience'
import type { PageDocument } from '../page/records'
import { createPageFetcher } from './fetchPage'
import { type PageRequest, pageRequests } from './pageAddresses'
import { errorOf, type HostServices, inTime, isGone, twice } from './services'
import type { HostInstance } from './state'
import { failedPackage, VIEWER, type ViewerPackage, viewerPackage } from './viewerPackage'

export interface LoadingOptions extends HostServices {
  /** The visitor's window. On the server there is none. */
  window?: Window | undefined
  /** Called when the viewer's code or the master page can't be loaded: nothing can be shown without them. */
  onFatal(error: unknown): void
  /** Called when the viewer's code has arrived, before anybody uses it. */
  onViewer(viewer: ViewerPackage): void
  /** Given inside the editor, which has the page documents itself. */
  fetchPageFromDs?: ((pageId: string, viewMode: string) => Promise<PageDocument>) | undefined
}

/** Tools that must be started after loading, with the name of the function that does it. */
const starters: Record<string, string> = {
  componentsPreviewExtensions: 'extendCompClasses',
  qaAutomation: 'initWithoutSiteModel',
}
/** How many milliseconds the page waits for a package that it can do without. */
const PATIENCE = 10_000

export function createLoadingLibrary({ onFatal, onViewer, fetchPageFromDs, window, ...services }: LoadingOptions) {
  const { loader, logger } = services
  const fetchPage = fetchPageFromDs
    ? ({ pageId, viewMode }: PageRequest) => fetchPageFromDs(pageId, viewMode.toUpperCase())
    : createPageFetcher(services)
  let askedPages: readonly PageRequest[] = []
  const askedPackages = new Set<string>()

  /** The viewer's code also knows what follows when a page can't be loaded. */
  let viewerArrival = Promise.resolve()

  function loadViewer(host: HostInstance): void {
    const load = () => twice(() => loader.load(VIEWER), services)
    viewerArrival = evenOffline(window, load).then(viewer => {
      onViewer(viewer as ViewerPackage)
      host.setPackage(VIEWER, viewer)
    })
    viewerArrival.catch(onFatal)
  }

  async function loadPackage(host: HostInstance, name: string): Promise<void> {
    const failed = (error: unknown): void => {
      // The page goes on without the package's components. They appear when the package arrives.
      if (own(host.$model.packages, name)) return
      logger.captureError(error, { tags: { package: name } })
      host.setPackage(name, failedPackage)
    }
    // In place of a package of the hosting service, its components show what is in them.
    const isMissed = own(host.$read(viewerPackage)?.packages ?? {}, name) !== undefined
    const arrival = patiently(window, () => loader.load(name), { failed, isMissed, isSeen: true }).then(module => {
      const start = (module as Record<string, unknown> | undefined)?.[starters[name] ?? '']
      if (typeof start === 'function') start()
      host.setPackage(name, module || name)
    })
    try {
      await inTime(arrival, PATIENCE, services)
    } catch (error) {
      failed(error)
    }
  }

  return {
    loadPackages(this: HostInstance, names: string[]): void {
      for (const name of names) {
        if (askedPackages.has(name)) continue
        askedPackages.add(name)
        if (name === VIEWER) loadViewer(this)
        else void loadPackage(this, name)
      }
    },

    /**
     * Fetches the pages that are new in the list. A page that failed leaves the list, so a new wish for it fetches it
     * again.
     */
    requestPages(this: HostInstance, requests: readonly PageRequest[], getFixerParams: () => object): void {
      const added = requests.filter(request => !askedPages.includes(request))
      askedPages = requests
      for (const request of added) {
        // Meanwhile the visitor may have switched between the mobile and the desktop view, which need different
        // documents.
        const isWanted = () => this.$read(pageRequests, request.pageId) === request
        const ask = () => fetchPage(request, getFixerParams)
        const answer = this.$model.feskInstance ? ask() : evenOffline(window, ask)
        answer.then(
          document => isWanted() && pageArrived(this, request.pageId, document),
          error => isWanted() && pageFailed(this, request.pageId, error),
        )
      }
    },
  }

  function pageArrived(host: HostInstance, pageId: string, document: PageDocument): void {
    const { additionalPagesToLoad, sitePagesVersion } = host.$model.pagesLoadingModel
    // A second master page means that all documents were loaded again, for the other view.
    if (pageId === 'masterPage' && host.$model.viewerLoaded) host.setSitePagesVersion(sitePagesVersion + 1)
    host.setPageRawContent(pageId, document)
    own(additionalPagesToLoad, pageId)?.successCallback?.(document)
  }

  function pageFailed(host: HostInstance, pageId: string, error: unknown): void {
    const failure = errorOf(error)
    if (pageId === 'masterPage' && !host.$model.feskInstance) onFatal(failure)
    else logger.captureError(failure, { tags: { pageId } })
    const extra = own(host.$model.pagesLoadingModel.additionalPagesToLoad, pageId)
    if (extra) {
      host.setAdditionalPageToLoad(pageId, undefined)
      extra.errCallback?.(error)
    }
    viewerArrival.then(
      () => host.$call('pageFailed', pageId, isGone(error)),
      () => {},
    )
  }
}

// Two helpers that each site record contains. One measures how long pages take to load. The other is a registry for
// widgets of apps that run without an iframe.
import { DALFactory } from '../dataAccess'

interface Session {
  initialTimestamp?: number
  initialRequestTimestamp?: number
  pn?: number
}

/** Counts the pages that the visitor opens, and measures how long the current page has been loading. */
export class PageBiData {
  pageNumber = 1
  pageId: string | undefined
  pageLoadStart: number
  networkPageLoadStart: number

  constructor(
    readonly quvBiSession: Session,
    readonly getCurrentUrlPageId: () => string | null,
  ) {
    this.pageLoadStart = quvBiSession.initialTimestamp || Date.now()
    this.networkPageLoadStart = quvBiSession.initialRequestTimestamp || Date.now()
  }
  getPageId = () => this.pageId ?? this.getCurrentUrlPageId()
  getPageNumber = (): number => this.pageNumber
  getTime = () => {
    const loadingTime = Date.now() - this.pageLoadStart
    return { loadingTime, totalLoadingTime: this.pageNumber === 1 ? Math.round(performance.now()) : loadingTime }
  }
  setPage = (pageId: string): void => void (this.pageId = pageId)
  switchPage = (pageId: string): void => {
    this.pageId = pageId
    this.quvBiSession.pn = ++this.pageNumber
    this.pageLoadStart = Date.now()
    this.networkPageLoadStart = performance.timeOrigin
  }
}

interface NativeWidget {
  component?: unknown
  error?: unknown
}

export const nativeComponentRegistrarFactory = {
  init(site: object) {
    const entryOf = (id: string): NativeWidget | undefined =>
      DALFactory.getInstance(site).getByPath(['nativeComponents', id])
    return {
      register: ({ widgetId, component, error }: NativeWidget & { widgetId: string }): void =>
        DALFactory.getInstance(site).setByPath(['nativeComponents', widgetId], { component, error }),
      getComponent: (id: string) => entryOf(id)?.component,
      isRegistered: (id: string): boolean => entryOf(id) !== undefined,
    }
  },
}

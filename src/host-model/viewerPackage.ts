// The viewer's code, as the host knows it. It brings along all that the host does only for a viewer.
import type { PageDocument } from '../page/records'
import type { FeskInstance } from '../view-model'
import { value } from './kernel'
import type { LoadedPage } from './pageRecord'
import { items } from './state'

export const VIEWER = 'fesk-main'
/** Looks that no everyday page has. */
export const OTHER_SKINS = 'otherSkins'
/** What components ask for that no everyday page has. */
export const OTHER_PROPS = 'otherProps'

/** The code that makes the grids of pages. */
export const GRIDS = 'meshLayout'
/** What the grids of a page follow besides its own document. */
export interface GridSite {
  siteWidth: number
  isMobileView: boolean
  isMobileDevice: boolean
  /** Of the frame's document: the theme and the items of all pages. */
  data: Partial<LoadedPage['data']>
}
export interface GridPackage {
  pageMeshResults?(page: LoadedPage, site: GridSite): NonNullable<LoadedPage['meshResults']>
}

export interface ViewerPackage {
  /** All code that may come later, by package. */
  packages: Readonly<Record<string, () => Promise<unknown>>>
  /** Whether this package has all rare props that its components ask for. */
  bringsProps(name: string): boolean
  /** Whether the first render does without this package. */
  comesLater(name: string): boolean
  hasComponent(type: string): boolean
  /** Whether it has every look that these pages name. */
  hasSkins(pages: readonly LoadedPage[]): boolean
  /** Which packages bring it, in the order in which they build on each other. */
  getPackagesForComponent(type: string): readonly string[]
  /** Gives the viewer the classes of all components that these packages brought. Types that none of them has are reported. */
  loadRegisteredCompClasses(viewer: FeskInstance, packages: Record<string, unknown>, types: readonly string[]): void
  errorPageDocument(pageId: string, site: { homePageId: string; siteWidth: number }): PageDocument
}

export const packages = items('packages')
export const viewerPackage = value($ => $(packages, VIEWER) as ViewerPackage | undefined)

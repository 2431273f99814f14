// The names and types of the packages that the host itself uses: the viewer's code, and the code that makes grids.
import type { FeskInstance } from '../view-model'
import { value } from './kernel'
import type { LoadedPage } from './pageRecord'
import { items } from './state'

export const VIEWER = 'fesk-main'
/** The skins that everyday pages don't use. */
export const OTHER_SKINS = 'otherSkins'
/** The props that everyday components don't ask for. */
export const OTHER_PROPS = 'otherProps'

/** The code that makes the grids of pages. */
export const GRIDS = 'meshLayout'
/** The facts about the site that a page's grids depend on, besides its own document. */
export interface GridSite {
  siteWidth: number
  isMobileView: boolean
  isMobileDevice: boolean
  /** The data of the master page: the theme and the items of all pages. */
  data: Partial<LoadedPage['data']>
}
export type GridPackage = Partial<typeof import('../features/meshLayout/late').default>

/** The code that arranges pages without a layout for phones. */
export const PHONE_PAGES = 'phonePages'
export type PhonePagesPackage = Partial<typeof import('./viewer/phonePages')>

/** The documents of the error pages. A failing server can't send them, so they are code. */
export const ERROR_PAGES = 'errorPages'
export type ErrorPagesPackage = Partial<typeof import('./viewer/errorPages')>

export interface ViewerPackage {
  /** Loads each package that may come later, by name. */
  packages: Readonly<Record<string, () => Promise<unknown>>>
  /** Whether the package itself holds all rare props that its components ask for. */
  bringsProps(name: string): boolean
  /** Whether the package is loaded only after the first render. */
  comesLater(name: string): boolean
  hasComponent(type: string): boolean
  /** Whether the viewer has every skin that these pages use. */
  hasSkins(pages: readonly LoadedPage[]): boolean
  /** The packages that hold a component type. Each may build on those before it. */
  getPackagesForComponent(type: string): readonly string[]
  /**
   * Gives the viewer the component classes of these packages: at once if the visitor awaits them, else in small tasks.
   * Types without a class are reported.
   */
  loadRegisteredCompClasses(
    viewer: FeskInstance,
    packages: Record<string, unknown>,
    types: readonly string[],
    isAwaited: boolean,
  ): void
}

/** Stands in the place of packages that could not be loaded yet. */
export const failedPackage = Object.freeze({})

export const packages = items('packages')
export const viewerPackage = value($ => $(packages, VIEWER) as ViewerPackage | undefined)

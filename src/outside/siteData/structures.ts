// Turns the flat structure of displayed pages back into nested components. Also describes the roots from which layout
// functions of external packages start.
import { isFilled } from '../../helpers/records'
import { getComponentPath, LANDING_PAGES_COMP_IDS } from '../dataAccess'
import { valueAt } from '../dataAccess/paths'
import type { SiteData } from './siteData'

type Component = Record<string, any>
type FindElement = (id: string, ...parts: string[]) => Element | null
const MASTER = 'masterPage'

/** Returns a component with its children nested inside. `path` has the ids of its ancestors, so that circles end. */
function buildDeepStructure(
  component: Component,
  flat: Readonly<Record<string, Component>>,
  path: readonly string[] = [],
): Component {
  // `parent` and the id lists are taken out, since nesting replaces them. If a component has both
  // lists, `children` is used.
  const { components, children, parent: _parent, ...rest } = component
  // Ids without an entry are skipped, and so are ancestors. If a lists b and b lists a, the path
  // at b is [a], so a is not nested again and the recursion ends.
  const ids: string[] = (children ?? components ?? []).filter(
    (id: string) => Object.hasOwn(flat, id) && !path.includes(id),
  )
  // A leaf gets neither `children` nor `components`, not even an empty list.
  if (!ids.length) return rest
  const inner = ids.map(id => buildDeepStructure(flat[id]!, flat, [...path, component['id']]))
  return { ...rest, [component['id'] === MASTER ? 'children' : 'components']: inner }
}

/**
 * Finds a component of a page and returns it nested, or undefined if it does not exist. By default
 * it returns the page itself.
 */
function getDeepStructureForComp(
  site: SiteData,
  pageId: string,
  id = pageId,
  viewMode: string = site['getViewMode'](),
): Component | undefined {
  // Without raw data the page is searched for the path to the component. An empty path means that
  // the page itself is the match.
  if (!isFilled(site['pagesDataRaw'])) {
    const page = site['getPageData'](pageId, 'structure')
    const path = page && getComponentPath(page, component => component.id === id, viewMode)
    return path && (path.length ? valueAt(page, path) : page)
  }
  const { DESKTOP, MOBILE } = site['pagesDataRaw'].pagesData[pageId]?.structure ?? {}
  const rootOf = (flat: Record<string, Component> | undefined) => flat?.[id] && buildDeepStructure(flat[id], flat)
  // For a component inside a page the view mode picks one flat map, and anything but MOBILE means
  // desktop.
  if (id !== pageId) return rootOf(viewMode === 'MOBILE' ? MOBILE : DESKTOP)
  const [desktop, mobile] = [rootOf(DESKTOP), rootOf(MOBILE)]
  // For a whole page both views are combined, whatever the view mode: the desktop tree carries the
  // mobile children in `mobileComponents`. Without a desktop root the result is undefined, even if
  // a mobile one exists.
  return (
    desktop && { ...desktop, ...(mobile && { mobileComponents: mobile['children'] ?? mobile['components'] ?? [] }) }
  )
}
export const flatStructureUtil = { buildDeepStructure, getDeepStructureForComp }

const SITE_BACKGROUND = {
  id: 'SITE_BACKGROUND',
  componentType: 'wysiwyg.viewer.components.SiteBackground',
  skin: 'wysiwyg.viewer.skins.siteBackgroundSkin',
  styleId: 'siteBackground',
}

/** The master page of a landing page. It keeps only a few components, and the pages move to the top. */
function forLandingPage(master: Component): Component {
  const kept = (children: readonly Component[]): Component[] => {
    // The container is excluded here because it is added separately below. Otherwise it would
    // appear twice if the list of ids had it too.
    const isKept = ({ id }: Component) => id !== 'PAGES_CONTAINER' && LANDING_PAGES_COMP_IDS.includes(id)
    const pages = children.filter(({ id }) => id === 'PAGES_CONTAINER')
    return [...children.filter(isKept), ...pages.map(atTop)]
  }
  return {
    ...master,
    ...(master['children'] && { children: kept(master['children']) }),
    ...(master['mobileComponents'] && { mobileComponents: kept(master['mobileComponents']) }),
  }
}
/**
 * Moves the container to y 0 and keeps its height, for example from y 100, height 300 to y 0,
 * height 300. Existing anchors no longer fit the new position, so one anchor to the bottom of the
 * master page replaces them, with the height as its distance from top to top. A layout without
 * anchors gets none.
 */
const atTop = ({ layout, ...pages }: Component): Component => {
  const { height } = layout ?? {}
  const anchor = {
    type: 'BOTTOM_PARENT',
    targetComponent: MASTER,
    distance: 0,
    locked: true,
    originalValue: height,
    topToTop: height,
  }
  return { ...pages, layout: { ...layout, y: 0, ...(layout?.anchors && { anchors: [anchor] }) } }
}

const getRootDescriptor = (site: SiteData, pageId: string, getDomNodeFunc: FindElement) => ({
  structure: getDeepStructureForComp(site, pageId),
  pageId,
  getDomNodeFunc,
})

export const structuresDescription = {
  getRootDescriptor,
  getInner: (site: SiteData, getDomNodeFunc: FindElement) =>
    getRootDescriptor(site, site['getCurrentUrlPageId'](), getDomNodeFunc),
  // Describes the master page around the current page. The page in the address decides whether the
  // landing page variant and its anchors are used. If no anchors are known for the view mode, the
  // entry is undefined.
  getOuter(site: SiteData, getDomNodeFunc: FindElement) {
    const viewMode: string = site['getViewMode']()
    const master = getDeepStructureForComp(site, MASTER)
    const isLanding: boolean = site['isPageLandingPage'](site['getCurrentUrlPageId']())
    const anchors = site['anchorsMap']?.[isLanding ? 'landingPageMasterPage' : 'defaultMasterPage']?.[viewMode]
    return {
      structure: isLanding && master ? forLandingPage(master) : master,
      getDomNodeFunc,
      anchorsMap: { [MASTER]: { [viewMode]: anchors } },
    }
  },
  getSiteBackground: (getDomNodeFunc: FindElement) => ({ structure: SITE_BACKGROUND, getDomNodeFunc }),
  getQuvAds: (site: SiteData) => ({
    structure: { id: site['QUV_ADS_ID'], componentType: 'wysiwyg.viewer.components.QuvAds', styleId: 'quvAds' },
    // `document` is used only when an element is looked up, so the description itself can be
    // created where there is no document. An explicit element id wins over the component id.
    getDomNodeFunc: (id: string, elementId?: string) => document.getElementById(elementId ?? id),
  }),
  // Returns the same object that getSiteBackground uses, so a change to it would be seen by both.
  getSiteBackgroundStructure: () => SITE_BACKGROUND,
}

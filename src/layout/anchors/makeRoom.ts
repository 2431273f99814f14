// Makes room for components that grew: those below move down, and their containers grow.
import type { StructureNode } from '../../page/records'
import type { LayoutSite } from '../layouter'
import type { MeasureMap } from '../measures'
import { enforceAnchors, lowestBottom } from './enforceAnchors'
import { REGION } from './sections'

export interface Room {
  /** A page, the master page, or another root component. */
  rootId: string
  /** Makes room only inside this component. */
  from?: string
  measures: MeasureMap
  site: LayoutSite
  /** The components to lay out. Without it, all. */
  only?: ReadonlySet<string> | undefined
  /** Components that are neither moved nor resized. */
  locked?: Readonly<Record<string, unknown>> | undefined
  /** Whether only the sections of the master page make room. */
  isMasterPageOnly: boolean
}

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const sectionTypes = [
  'mobile.core.components.MasterPage',
  widget('HeaderContainer'),
  widget('PagesContainer'),
  widget('PageGroup'),
  widget('FooterContainer'),
  widget('SiteBackground'),
]

/** Whether a component is one of the sections of the master page. */
export const isSection = (type: string, isMobileView: boolean): boolean =>
  sectionTypes.includes(type) || (isMobileView && type === REGION)

/** Writes tops and heights, and returns the ids of components whose place it decided. Without anchors nothing moves. */
export function makeRoom(room: Room): string[] {
  const { rootId, from, measures, site, only, locked, isMasterPageOnly } = room
  const anchors = site.anchors(rootId) ?? (from && {})
  if (!anchors) return measuredIn(rootId, room)
  const root = site.node(rootId)
  return enforceAnchors({
    rootId: from ?? rootId,
    measures,
    anchors,
    only,
    locked,
    nodeOf: id => site.node(id),
    canMove: ({ componentType }) => !isMasterPageOnly || isSection(componentType, site.isMobileView),
    ignoreBottomBottomAnchors: Boolean(root && site.item(root, 'dataQuery')?.['ignoreBottomBottomAnchors']),
  })
}

function measuredIn(id: string, room: Room): string[] {
  if (room.measures.height[id] === undefined) return []
  return [id, ...(room.site.node(id)?.components ?? []).flatMap(child => measuredIn(child, room))]
}

/** Makes room in all roots. The page comes first, because the master page grows around it. */
export function makeRoomEverywhere(rooms: readonly Room[]): string[] {
  const isPage = ({ rootId, site }: Room): boolean => rootId === site.primaryPageId
  return [...rooms.filter(isPage), ...rooms.filter(room => !isPage(room))].flatMap(room => {
    const {
      rootId,
      measures: { height },
      site,
    } = room
    const decided = makeRoom(room)
    if (isPage(room) && height['SITE_PAGES'] !== undefined) height['SITE_PAGES'] = height[rootId]
    const hasSections =
      site.settings.useDesktopSectionsLayout && !site.isMobileView && height['SITE_HEADER'] !== undefined
    if (rootId === 'masterPage' && hasSections) fitSections(room)
    return decided
  })
}

const ownPlaces = ['SITE_HEADER', 'PAGES_CONTAINER', 'SITE_FOOTER']
/**
 * Makes the pages at least as high as other content of the master page, and lets the master page end with the footer.
 */
function fitSections({ rootId, measures, site }: Room): void {
  const { top, height } = measures
  const nodeOf = (id: string): StructureNode | undefined => site.node(id)
  const others = (nodeOf(rootId)?.components ?? []).filter(
    id => !ownPlaces.includes(id) && !nodeOf(id)?.layout?.fixedPosition,
  )
  const bottom = Math.max(...others.map(id => (height[id] === undefined ? 0 : (top[id] ?? 0) + height[id])))
  const { pagesToFooterGap = 0 } = site.settings
  const pagesTop = top['PAGES_CONTAINER'] ?? 0
  const needed = bottom - pagesTop - pagesToFooterGap
  if (needed > (height['PAGES_CONTAINER'] ?? 0)) {
    for (const id of ['PAGES_CONTAINER', 'SITE_PAGES', site.primaryPageId]) height[id] = needed
    top['SITE_FOOTER'] = pagesTop + needed + pagesToFooterGap
  }
  const { y = 0, height: designed = 0 } = nodeOf('SITE_FOOTER')?.layout ?? {}
  // A landing page has no footer.
  height[rootId] =
    lowestBottom('SITE_FOOTER', { measures, nodeOf }) || y + designed || pagesTop + (height['PAGES_CONTAINER'] ?? 0)
}

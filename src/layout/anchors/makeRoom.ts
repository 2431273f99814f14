// Lets what stands below something that grew move down, and what holds it grow.
import type { StructureNode } from '../../page/records'
import type { LayoutSite } from '../layouter'
import type { MeasureMap } from '../measures'
import { enforceAnchors, lowestBottom } from './enforceAnchors'
import { REGION } from './sections'

export interface Room {
  /** A page, the frame around the pages, or what stands beside them. */
  rootId: string
  /** Only what this component holds. */
  from?: string
  measures: MeasureMap
  site: LayoutSite
  /** Who is laid out now. Without it, everybody. */
  only?: ReadonlySet<string> | undefined
  /** Neither moved nor resized. */
  locked?: Readonly<Record<string, unknown>> | undefined
  /** Only the frame around the pages makes room. */
  isFrameOnly: boolean
}

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const frameTypes = [
  'mobile.core.components.MasterPage', widget('HeaderContainer'), widget('PagesContainer'), widget('PageGroup'),
  widget('FooterContainer'),
  widget('SiteBackground'),
]

/** Writes tops and heights, and tells whose place it decided. What has no anchors stays where it is. */
export function makeRoom(room: Room): string[] {
  const { rootId, from, measures, site, only, locked, isFrameOnly } = room
  const anchors = site.anchors(rootId) ?? (from && {})
  if (!anchors) return measuredIn(rootId, room)
  const root = site.node(rootId)
  return enforceAnchors({
    rootId: from ?? rootId, measures, anchors, only, locked,
    nodeOf: id => site.node(id),
    canMove: ({ componentType }) =>
      !isFrameOnly || frameTypes.includes(componentType) || (site.isMobileView && componentType === REGION),
    ignoreBottomBottomAnchors: Boolean(root && site.item(root, 'dataQuery')?.['ignoreBottomBottomAnchors']),
  })
}

function measuredIn(id: string, room: Room): string[] {
  if (room.measures.height[id] === undefined) return []
  return [id, ...(room.site.node(id)?.components ?? []).flatMap(child => measuredIn(child, room))]
}

/** The page comes first: the frame grows around it. */
export function makeRoomEverywhere(rooms: readonly Room[]): string[] {
  const isPage = ({ rootId, site }: Room): boolean => rootId === site.primaryPageId
  return [...rooms.filter(isPage), ...rooms.filter(room => !isPage(room))].flatMap(room => {
    const { rootId, measures: { height }, site } = room
    const decided = makeRoom(room)
    if (isPage(room) && height['SITE_PAGES'] !== undefined) height['SITE_PAGES'] = height[rootId]
    const hasSections =
      site.settings.useDesktopSectionsLayout && !site.isMobileView && height['SITE_HEADER'] !== undefined
    if (rootId === 'masterPage' && hasSections) fitSections(room)
    return decided
  })
}

const ownPlaces = ['SITE_HEADER', 'PAGES_CONTAINER', 'SITE_FOOTER']
/** The pages reach down as far as what else stands on the frame, and the frame ends with the footer. */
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

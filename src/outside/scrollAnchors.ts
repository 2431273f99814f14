// The module "scrollAnchors" for external packages: where the anchors of a page are, and which one the visitor has
// reached. The positions come from the measures of the last layout.
import { sortBy } from 'es-toolkit'
import type { DataItem } from '../page/records'
import { siteDataUtils } from './siteData'
import { sharedUtilities } from './utilities'

interface Component {
  layout?: { y?: number }
  dataQuery?: string
  connectionQuery?: string
}
type Numbers = Readonly<Record<string, unknown>>
export interface AnchorSite {
  measureMap?: { height?: Numbers; top?: Numbers; absoluteTop?: Numbers } | null
  renderFlags?: { extraSiteHeight?: number }
  dataTypes: { DATA: string; CONNECTIONS: string }
  isMobileView(): boolean
  getViewMode(): string
  getPrimaryPageId(): string
  getPageData(pageId: string, path: readonly string[]): Record<string, Component> | undefined
  getPageDataMap(pageId: string, map: string): Record<string, DataItem> | undefined
  getDataByQuery(query: string, pageId: string, map: string): Record<string, any> | undefined
}
interface Anchor {
  id: string
  compId: string
}

const { TOP_ANCHOR_ID, BOTTOM_ANCHOR_ID, TOP_ANCHOR_COMP_ID } = sharedUtilities.siteConstants.PAGE_ANCHORS
const wholePixels = (measured: unknown): number => parseInt(String(measured), 10) || 0
const heightOf = ({ measureMap }: AnchorSite, id: string): number => wholePixels(measureMap?.height?.[id])
const bannerHeight = (site: AnchorSite): number => heightOf(site, 'QUV_ADStop')
const componentsOf = (site: AnchorSite, pageId: string) =>
  site.getPageData(pageId, ['structure', site.getViewMode()]) ?? {}

function largestPosition(site: AnchorSite): number {
  if (!site.measureMap) return Infinity
  const height = heightOf(site, 'masterPage') + bannerHeight(site) + (site.renderFlags?.extraSiteHeight ?? 0)
  return Math.max(0, height - heightOf(site, 'screen'))
}
const normalizeYOffset = (y: number, site: AnchorSite): number => Math.min(y, largestPosition(site))

function topOf(site: AnchorSite, anchorId: string): number {
  if (anchorId === TOP_ANCHOR_ID) return 0
  if (anchorId === BOTTOM_ANCHOR_ID) return heightOf(site, 'masterPage')
  const compId = anchorId && site.getDataByQuery(anchorId, site.getPrimaryPageId(), site.dataTypes.DATA)?.['compId']
  if (!compId || !site.measureMap) return 0
  const isFixed = siteDataUtils.isHeaderFixedPosition(site as never)
  const measured = Number(site.measureMap[isFixed ? 'top' : 'absoluteTop']?.[compId])
  return Number.isFinite(measured) ? measured + (site.isMobileView() && !isFixed ? bannerHeight(site) : 0) : 0
}
const positionOf = (site: AnchorSite, id: string) => ({ x: 0, y: topOf(site, id), anchorQuery: id })

const getPageTopAnchor = (pageId: string, name = '') => ({
  compId: TOP_ANCHOR_COMP_ID,
  id: TOP_ANCHOR_ID,
  name,
  type: 'Anchor',
  pageId,
})

function getPageAnchors(site: AnchorSite, pageId: string, label?: string): Anchor[] {
  const items = site.getPageDataMap(pageId, site.dataTypes.DATA)
  if (!items) return []
  const components = componentsOf(site, pageId)
  const anchors = Object.values(items).filter(({ type }) => type === 'Anchor') as unknown as Anchor[]
  const inOrder = sortBy(anchors, [({ compId }) => components[compId]?.layout?.y ?? Infinity])
  return [getPageTopAnchor(site.getPrimaryPageId(), label), ...inOrder]
}

function visibleAnchors(site: AnchorSite, excludedIds: readonly string[] = []): Anchor[] {
  const pageId = site.getPrimaryPageId()
  const all = getPageAnchors(site, pageId)
  const visible = all.filter(({ compId }) => !excludedIds.includes(compId))
  return all.length && !visible.length ? [getPageTopAnchor(pageId)] : visible
}

const getSortedAnchorsByY = (site: AnchorSite, anchors: readonly Anchor[]) =>
  sortBy(
    anchors.map(({ id, compId }) => ({ ...positionOf(site, id), id, compId })),
    ['y'],
  )

function getActiveAnchor(site: AnchorSite, scrollY: number, excludedIds?: readonly string[]) {
  if (!site.measureMap) return null
  const anchors = getSortedAnchorsByY(site, visibleAnchors(site, excludedIds))
  if (anchors.every(({ y }) => y === 0)) return null
  const reached = anchors.findLastIndex(({ y }) => y <= scrollY)
  if (reached < 0) return null
  // The last part of a page may be too short to reach the top of the window.
  const index = largestPosition(site) <= scrollY ? anchors.length - 1 : reached
  return { activeAnchorComp: anchors[index]!, index, total: anchors.length }
}

function getAnchorsDataSortedByY(site: AnchorSite, scrollY: number) {
  const anchors = site.measureMap ? getSortedAnchorsByY(site, visibleAnchors(site)) : []
  return anchors.map((activeAnchorComp, index) => ({
    activeAnchorComp,
    index,
    total: anchors.length,
    isActive: activeAnchorComp.y <= Math.ceil(scrollY),
  }))
}

function getHighestAnchorByStructure(site: AnchorSite, _: unknown, excludedIds?: readonly string[]) {
  const components = componentsOf(site, site.getPrimaryPageId())
  const anchors = visibleAnchors(site, excludedIds).map(({ id, compId }, index) => ({
    x: 0,
    y: id === TOP_ANCHOR_ID ? 0 : (components[compId]?.layout?.y ?? Number.MAX_VALUE),
    id,
    compId,
    isActive: index === 0,
  }))
  return { activeAnchorComp: anchors[0], index: 0, total: anchors.length }
}

/** Site code names components by the roles of their connections. */
function getAnchor(role: string, pageId: string, site: AnchorSite): Component | undefined {
  const hasRole = ({ connectionQuery }: Component): boolean => {
    const connections = connectionQuery && site.getDataByQuery(connectionQuery, pageId, site.dataTypes.CONNECTIONS)
    return Boolean(connections && connections['items']?.some((item: { role?: string }) => item.role === role))
  }
  return Object.values(componentsOf(site, pageId)).find(hasRole)
}

function calcAnchorScrollToPosition(idOrRole: string, siteAPI: { getSiteData(): AnchorSite }) {
  const site = siteAPI.getSiteData()
  const found = idOrRole.startsWith('dataItem') ? undefined : getAnchor(idOrRole, site.getPrimaryPageId(), site)
  const position = positionOf(site, found?.dataQuery ?? idOrRole)
  return { ...position, y: normalizeYOffset(position.y, site) }
}

export const scrollAnchors = {
  getPageTopAnchor,
  getPageAnchors,
  calcAnchorScrollToPosition,
  getActiveAnchor,
  getAnchorsDataSortedByY,
  getAnchor,
  getHighestAnchorByStructure,
  normalizeYOffset,
  getSortedAnchorsByY,
  SCROLL_PAGE_TOP_Y_POS: -99999,
  isSpecialAnchor: (id: string): boolean => id === TOP_ANCHOR_ID || id === BOTTOM_ANCHOR_ID,
}

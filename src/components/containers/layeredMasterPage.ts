// The master page of a site with grids. Its children are grouped into layers: the structural ones, those that are
// shown on all pages, and the pinned ones. The code comes with the first such page.
import { createElement, type VNode } from 'preact'
import { cssNumber } from '../../helpers/look/css'
import { styleElement } from '../../model-runtime'
import { createLayer, type LayerChild } from '../layers'
import type { MasterPageComponent } from './layered'
import { type ChildrenGroup, getMasterPageChildrenGroups, inVisualOrder } from './masterPageGroups'
import { placeStructuralChild } from './structuralChildren'

interface MeshRecord extends LayerChild {
  top?: number
}
const HEADER = 'SITE_HEADER'
const PAGES = 'PAGES_CONTAINER'
const FOOTER = 'SITE_FOOTER'
/**
 * A grid with a row for each section. Components that are shown on all pages share the row of the pages, so that both
 * grow together. The order in the document only decides which covers which.
 */
const rows = [
  '#masterPage {display:grid;grid-template-columns:100%;grid-template-rows:repeat(4,auto);align-content:start;}',
  ...[
    [HEADER],
    ['SOSP_CONTAINER_CUSTOM_ID'],
    [PAGES, 'soapBeforePagesContainer', 'soapAfterPagesContainer'],
    [FOOTER],
  ].map((ids, row) => {
    const all = ids.flatMap(id => (id === HEADER || id === FOOTER ? [id, `${id}-placeholder`] : [id]))
    // On desktops, what is shown on some pages is inside a layer, which has a grid of its own.
    return `${all.map(id => `#masterPage>#${id}`).join()} {grid-area:${row + 1} / 1 / ${row + 2} / 2;}`
  }),
]

/**
 * Draws the master page of a site with grids. The children are grouped into layers, and each layer is drawn
 * separately.
 */
export function renderMasterPage(master: MasterPageComponent): VNode<any> {
  const { childrenLayout = {}, isMobileView, isExperimentOpen } = master.props
  const children: VNode<any>[] = [master.props.children ?? []].flat()
  const byId = new Map(children.map(child => [child.props.id as string, child]))
  const inOrder = getMasterPageChildrenGroups([...byId.keys()], childrenLayout, Boolean(isMobileView))
  const isReordered = Boolean(isExperimentOpen?.('bv_masterPageDomOrder'))
  const { groups, zIndexes } = isReordered ? inVisualOrder(inOrder, childrenLayout) : { groups: inOrder, zIndexes: {} }
  const css = [
    ...rows,
    ...collapsedRoom(master),
    ...gaps(master),
    ...Object.entries(zIndexes).map(([id, zIndex]) => `#${CSS.escape(id)} {z-index:${cssNumber(zIndex)} !important;}`),
    ...(isReordered && footerComesFirst(master, [...byId.keys()]) ? [`#${FOOTER} {overflow:hidden;}`] : []),
  ]
  return createElement(
    'div',
    { id: 'masterPage', className: 'mesh-layout', 'data-mesh-layout': 'grid' } as object,
    groups.map(group =>
      renderGroup(
        master,
        group,
        group.components.map(id => byId.get(id)!),
        byId.has('SOSP_CONTAINER_CUSTOM_ID'),
      ),
    ),
    css.length ? styleElement(css.join('\n')) : null,
  )
}

function renderGroup(
  master: MasterPageComponent,
  { type, id = '', zIndex }: ChildrenGroup,
  children: VNode<any>[],
  hasSosp: boolean,
): unknown {
  const { childrenLayout = {}, siteWidth, isCurrentPageLandingPage, isExperimentOpen, quvTopAdsHeight } = master.props
  const hasPinnedRoots = Boolean(isExperimentOpen?.('bv_pinnedRoot'))
  if (type === 'SOAP') return createSoapContainer(master, id, children, hasSosp)
  if (type === 'PINNED') {
    return hasPinnedRoots
      ? null
      : createLayer({ id, children, childrenMeshParams: meshRecords(master, children), zIndex, quvTopAdsHeight })
  }
  return children.flatMap(child =>
    placeStructuralChild(child, childrenLayout[child.props.id], {
      siteWidth,
      isCurrentPageLandingPage,
      hasPinnedRoots,
    }),
  )
}

/** The layer for components that are shown on all pages ("SOAP"). There can be one before and one after the pages. */
function createSoapContainer(
  master: MasterPageComponent,
  id: string,
  children: VNode<any>[],
  hasSosp: boolean,
): VNode<any> {
  const { height = 0, y = 0, fixedPosition } = master.props.childrenLayout?.[HEADER] ?? {}
  const headerBottom = height + (fixedPosition ? 0 : y)
  const records: MeshRecord[] = meshRecords(master, children)
  const components = records.map(record => ({
    ...record,
    ...(record.top !== undefined && { top: record.top - headerBottom }),
  }))
  return createElement(
    'div',
    {
      id,
      key: id,
      className: hasSosp ? 'page-with-sosp' : 'page-without-sosp',
      style: { pointerEvents: 'none' },
    } as object,
    master.getChildrenRenderer({
      children,
      contentArea: master.props.defaultContentArea,
      overrides: { id, components, fitToContentHeight: true },
    }),
  )
}

function meshRecords({ props }: MasterPageComponent, children: VNode<any>[]): MeshRecord[] {
  const ids = new Set(children.map(child => child.props.id))
  return (props.meshParams?.components ?? []).filter(({ id }: LayerChild) => ids.has(id))
}

/**
 * Rules that close the room of a fixed header or footer that is collapsed. Pinned roots hold theirs outside the master
 * page. Elsewhere there is no `:has`, which would slow down each change of a large page.
 */
function collapsedRoom({ props }: MasterPageComponent): string[] {
  const isOutside = props.isExperimentOpen?.('bv_pinnedRoot')
  return [HEADER, FOOTER].map(id => {
    const collapsed = `#${id}[data-collapsed]`
    return `${isOutside ? `body:has(${collapsed})` : `${collapsed}~`} #${id}-placeholder {display:none !important;}`
  })
}

/** Rules for the gaps between the sections, on sites that are older than grids. */
function gaps({ props }: MasterPageComponent): string[] {
  const { compData, isMobileView, isCurrentPageLandingPage } = props
  if (isMobileView || isCurrentPageLandingPage) return []
  const { headerToPagesGap: above, pagesToFooterGap: below } = compData?.layoutSettings ?? {}
  return [
    ...(above ? [`#${PAGES} {margin-top:${cssNumber(above)}px;}`] : []),
    ...(below ? [`#${PAGES} {margin-bottom:${cssNumber(below)}px;}`] : []),
  ]
}

/** Whether the footer stands before the pages in the document. Then content that sticks out of it must be hidden. */
function footerComesFirst({ props }: MasterPageComponent, ids: readonly string[]): boolean {
  const { compData, isExperimentOpen, childrenLayout } = props
  const isHidden =
    isExperimentOpen?.('bv_footerHideOverflow') &&
    compData?.layoutSettings?.mechanism === 'mesh' &&
    !childrenLayout?.[FOOTER]?.fixedPosition
  return Boolean(isHidden) && ids.includes(FOOTER) && ids.indexOf(FOOTER) < ids.indexOf(PAGES)
}

// The master page: the frame around every page, with header, footer, the container of pages, and components shown on
// all pages.
import { createElement, type VNode } from 'preact'
import { defineComponent, inlineContentMixin, keys } from '../../componentsCore'
import { cssNumber } from '../../helpers/look/css'
import { styleElement } from '../../model-runtime'
import { createLayer, type LayerChild } from '../layers'
import { getMasterPageChildrenGroups, inVisualOrder, type ChildrenGroup } from './masterPageGroups'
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
    [HEADER], ['SOSP_CONTAINER_CUSTOM_ID'], [PAGES, 'soapBeforePagesContainer', 'soapAfterPagesContainer'], [FOOTER],
  ].map((ids, row) => {
    const all = ids.flatMap(id => (id === HEADER || id === FOOTER ? [id, `${id}-placeholder`] : [id]))
    return `${all.map(id => `#${id}`).join()} {grid-area:${row + 1} / 1 / ${row + 2} / 2;}`
  }),
]

export const MasterPage = defineComponent({
  displayName: 'QuvMasterPage',
  statics: { compType: 'mobile.core.components.MasterPage' },
  mixins: [inlineContentMixin],
  propTypes: {
    style: keys.Component.style, defaultContentArea: keys.Container.defaultContentArea,
    compData: keys.Component.compData, siteWidth: keys.siteWidth, childrenLayout: keys.Component.childrenLayout,
    isCurrentPageLandingPage: keys.isCurrentPageLandingPage, quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight,
    isExperimentOpen: keys.isExperimentOpen,
  },

  render(): VNode<any> {
    const { id, style, defaultContentArea, isMeshLayoutMechanism } = this.props
    if (isMeshLayoutMechanism) return this.renderMesh()
    return createElement('div', { id, style } as object, this.getChildrenRenderer({ contentArea: defaultContentArea }))
  },

  /**
   * Draws the master page of a site with grids. The children are grouped into layers, and each layer is drawn
   * separately.
   */
  renderMesh(): VNode<any> {
    const { childrenLayout = {}, isMobileView, isExperimentOpen } = this.props
    const children: VNode<any>[] = [this.props.children ?? []].flat()
    const byId = new Map(children.map(child => [child.props.id as string, child]))
    const inOrder = getMasterPageChildrenGroups([...byId.keys()], childrenLayout, Boolean(isMobileView))
    const isReordered = Boolean(isExperimentOpen?.('bv_masterPageDomOrder'))
    const { groups, zIndexes } = isReordered
      ? inVisualOrder(inOrder, childrenLayout)
      : { groups: inOrder, zIndexes: {} }
    const css = [
      ...rows,
      ...this.gaps(),
      ...Object.entries(zIndexes).map(
        ([id, zIndex]) => `#${CSS.escape(id)} {z-index:${cssNumber(zIndex)} !important;}`,
      ),
      ...(isReordered && this.footerComesFirst([...byId.keys()]) ? [`#${FOOTER} {overflow:hidden;}`] : []),
    ]
    return createElement(
      'div',
      { id: 'masterPage', className: 'mesh-layout', 'data-mesh-layout': 'grid' } as object,
      groups.map(group =>
        this.renderGroup(
          group,
          group.components.map(id => byId.get(id)!),
          byId.has('SOSP_CONTAINER_CUSTOM_ID'),
        ),
      ),
      css.length ? styleElement(css.join('\n')) : null,
    )
  },

  renderGroup({ type, id = '', zIndex }: ChildrenGroup, children: VNode<any>[], hasSosp: boolean): unknown {
    const { childrenLayout = {}, siteWidth, isCurrentPageLandingPage, isExperimentOpen, quvTopAdsHeight } = this.props
    const hasPinnedRoots = Boolean(isExperimentOpen?.('bv_pinnedRoot'))
    if (type === 'SOAP') return this.createSoapContainer(id, children, hasSosp)
    if (type === 'PINNED') {
      return hasPinnedRoots ? null : createLayer({
        id, children, childrenMeshParams: this.meshRecords(children), zIndex, quvTopAdsHeight,
      })
    }
    return children.flatMap(child =>
      placeStructuralChild(child, childrenLayout[child.props.id], {
        siteWidth,
        isCurrentPageLandingPage,
        hasPinnedRoots,
      }),
    )
  },

  /** The layer for components that are shown on all pages ("SOAP"). There can be one before and one after the pages. */
  createSoapContainer(id: string, children: VNode<any>[], hasSosp: boolean): VNode<any> {
    const { height = 0, y = 0, fixedPosition } = this.props.childrenLayout?.[HEADER] ?? {}
    const headerBottom = height + (fixedPosition ? 0 : y)
    const records: MeshRecord[] = this.meshRecords(children)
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
      this.getChildrenRenderer({
        children, contentArea: this.props.defaultContentArea, overrides: { id, components, fitToContentHeight: true },
      }),
    )
  },

  meshRecords(children: VNode<any>[]): MeshRecord[] {
    const ids = new Set(children.map(child => child.props.id))
    return (this.props.meshParams?.components ?? []).filter(({ id }: LayerChild) => ids.has(id))
  },

  /** Rules for the gaps between the sections, on sites that are older than grids. */
  gaps(): string[] {
    const { compData, isMobileView, isCurrentPageLandingPage } = this.props
    if (isMobileView || isCurrentPageLandingPage) return []
    const { headerToPagesGap: above, pagesToFooterGap: below } = compData?.layoutSettings ?? {}
    return [
      ...(above ? [`#${PAGES} {margin-top:${cssNumber(above)}px;}`] : []),
      ...(below ? [`#${PAGES} {margin-bottom:${cssNumber(below)}px;}`] : []),
    ]
  },

  /** Whether the footer comes before the pages in the document. Then we must hide content that sticks out of it. */
  footerComesFirst(ids: readonly string[]): boolean {
    const { compData, isExperimentOpen, childrenLayout } = this.props
    const isHidden = isExperimentOpen?.('bv_footerHideOverflow')
      && compData?.layoutSettings?.mechanism === 'mesh' && !childrenLayout?.[FOOTER]?.fixedPosition
    return Boolean(isHidden) && ids.includes(FOOTER) && ids.indexOf(FOOTER) < ids.indexOf(PAGES)
  },
})

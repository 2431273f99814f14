// The children of a page with grids, of a responsive page, and of a popup there. Pinned children get layers of their
// own.
import { cloneElement, createElement, type VNode } from 'preact'
import { styleElement } from '../../model-runtime'
import { createLayer, type LayerChild } from '../layers'
import type { PageComponent } from './layered'
import type { PopupAlignment } from './Page'
import { groupChildren, reorderDOMForA11y } from './sections'

const horizontal = { left: 'left', right: 'right', center: 'hCenter' } as const
const vertical = { top: 'top', bottom: 'bottom', center: 'vCenter' } as const
const inMiddle = { hCenter: { px: 0 }, vCenter: { px: 0 } }

/** Translates a popup's alignment in the window into a docking record. */
function popupDocking(alignment: PopupAlignment | null): LayerChild['docked'] {
  if (!alignment) return undefined
  const [x, y] = [horizontal[alignment.horizontalAlignment], vertical[alignment.verticalAlignment]]
  const none = { px: 0 }
  const places = {
    nineGrid: { [x]: { px: alignment.horizontalOffset }, [y]: { px: alignment.verticalOffset } },
    fullHeight: { top: none, bottom: none, [x]: none },
    fullWidth: { left: none, right: none, [y]: none },
  }
  return places[alignment.alignmentType]
}

export function renderPageChildren(page: PageComponent): unknown {
  const { id, isResponsive, isPopupPage, popupAlignment, meshParams } = page.props
  const place = styleElement(readersPlace(id), { key: 'readers-place' })
  if (isResponsive) return [...responsiveChildren(page), place]
  const children: VNode<any>[] = [page.props.children ?? []].flat()
  if (!isPopupPage) return [...meshChildren(page, children), place]
  const [first] = meshParams?.components ?? []
  const docked = popupDocking(popupAlignment) ?? first?.docked ?? inMiddle
  return createLayer({
    id: `${id}-layer`,
    children,
    childrenMeshParams: first ? [{ ...first, docked }] : [],
    isFixedLayer: false,
  })
}

function meshChildren(page: PageComponent, children: VNode<any>[]): unknown[] {
  const { id, pinnedChildrenIDs = {}, meshParams, quvTopAdsHeight, defaultContentArea, isExperimentOpen } = page.props
  const isPinned = (child: VNode<any>): boolean => Boolean(pinnedChildrenIDs[child.props.id])
  const rest = page.getChildrenRenderer({
    children: children.filter(child => !isPinned(child)),
    contentArea: defaultContentArea,
    overrides: page.getMeshOverridesParams(),
  })
  if (isExperimentOpen?.('bv_pinnedRoot')) return rest
  const fixed = (meshParams?.components ?? []).filter(({ isFixed, docked }: LayerChild) => isFixed === true && docked)
  return [
    createLayer({
      id: `${id}-pinned-layer`,
      children: children.filter(isPinned),
      childrenMeshParams: fixed,
      quvTopAdsHeight,
    }),
    ...rest,
  ]
}

function responsiveChildren({ props }: PageComponent): unknown[] {
  const { children, fixedChildrenIDs = [], pageComponentTypes = {}, quvTopAdsHeight } = props
  const groups = reorderDOMForA11y(groupChildren(children ?? [], fixedChildrenIDs, pageComponentTypes))
  return groups.map(group => {
    if (group.type === 'MAIN') {
      return createElement(
        'main',
        { key: 'main', style: { display: 'contents' } } as object,
        (group.comp as { comp: VNode }[]).map(({ comp }) => comp),
      )
    }
    const comp = group.comp as VNode<any>
    if (group.type === 'PINNED')
      return createLayer({
        id: `${comp.props.id}-pinned-layer`,
        children: [comp],
        quvTopAdsHeight,
        zIndex: group.zIndex,
      })
    return group.zIndex === undefined ? comp : cloneElement(comp, { zIndex: group.zIndex })
  })
}

/**
 * When something above the window changes its height, the browser keeps what it finds first in the window where it is.
 * That must be what the visitor reads, and not a background that begins with the page.
 */
const readersPlace = (pageId: string): string => {
  const backgrounds = ['SITE_BACKGROUND', 'PAGES_CONTAINERscreenWidthBackground', `${pageId}bg`]
  return `${backgrounds.map(id => `#${CSS.escape(id)}`).join()} {overflow-anchor:none;}`
}

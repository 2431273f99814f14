// Draws a pinned root: a layer for fixed components of the master page.
import type { VNode } from 'preact'
import { createLayer, type LayerChild } from '../layers'
import type { PinnedRoot, PinnedRootProps } from './layered'
import { placeStructuralChild } from './structuralChildren'

export function renderPinnedRoot({ type, staysOutside = () => false }: PinnedRoot, props: PinnedRootProps): unknown {
  const { meshParams, childrenLayout = {}, quvTopAdsHeight, siteWidth, zIndex } = props
  const children: VNode<any>[] = [props.children ?? []].flat()
  const isOutside = (child: VNode<any>): boolean => staysOutside(child.props.id, childrenLayout)
  const layer = createLayer({
    id: type,
    children: children.filter(child => !isOutside(child)),
    childrenMeshParams: (meshParams?.components ?? []).filter(
      ({ isFixed, docked }: LayerChild) => isFixed === true && docked,
    ),
    quvTopAdsHeight,
    zIndex,
  })
  const site = { siteWidth, hasPinnedRoots: true, isInPinnedRoot: true }
  return [
    layer,
    ...children.filter(isOutside).flatMap(child => placeStructuralChild(child, childrenLayout[child.props.id], site)),
  ]
}

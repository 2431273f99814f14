// A layer over the window. Its children stay at their places while the page scrolls below.
import { createElement, type VNode } from 'preact'
import type { DockingValue } from '../page/records'

type Docked = Partial<Record<'left' | 'right' | 'top' | 'bottom' | 'hCenter' | 'vCenter', DockingValue>>
export interface LayerChild {
  id: string
  isFixed?: boolean
  docked?: Docked
}
export interface Layer {
  id: string
  children: VNode[]
  childrenMeshParams?: readonly LayerChild[]
  /** Stands above the layer. */
  quvTopAdsHeight?: number
  zIndex?: number | undefined
  /** A popup's content scrolls with its layer. */
  isFixedLayer?: boolean
}

const length = ({ px = 0, vw = 0, vh = 0, pct = 0 }: DockingValue = {}): string =>
  [px && `${px}px`, vw && `${vw}vw`, vh && `${vh}vh`, pct && `${pct}%`].filter(Boolean).join(' + ') || '0px'
const margin = (side?: DockingValue): string => `calc(${length(side)})`

function placeOf({ left, right, top, bottom, hCenter, vCenter }: Docked = {}): object {
  return {
    gridArea: '1 / 1 / 2 / 2',
    justifySelf: left && right ? 'stretch' : right ? 'end' : hCenter ? 'center' : 'start',
    alignSelf: top && bottom ? 'stretch' : bottom ? 'end' : vCenter ? 'center' : 'start',
    ...(left && { marginLeft: margin(left) }),
    ...(right && { marginRight: margin(right) }),
    ...(top && { marginTop: margin(top) }),
    ...(bottom && { marginBottom: margin(bottom) }),
    ...(hCenter && { marginLeft: margin(hCenter) }),
    ...(vCenter && { marginTop: margin(vCenter) }),
    pointerEvents: 'auto',
  }
}

export function createLayer({ id, children, childrenMeshParams = [], quvTopAdsHeight = 0, zIndex, isFixedLayer = true }: Layer): VNode | null {
  if (!children.length) return null
  const docked = new Map(childrenMeshParams.map(child => [child.id, child.docked]))
  const style = {
    ...(isFixedLayer ? { position: 'fixed', inset: `${quvTopAdsHeight}px 0 0 0` } : { position: 'relative', minHeight: '100vh' }),
    display: 'grid',
    pointerEvents: 'none',
    ...(zIndex !== undefined && { zIndex }),
  }
  const placed = children.map(child => {
    const childId = (child.props as { id?: string }).id ?? ''
    return createElement('div', { key: childId, style: placeOf(docked.get(childId)) } as object, child)
  })
  return createElement('div', { id, key: id, style } as object, placed)
}

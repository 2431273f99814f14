// A layer over the window or the page. Its children are docked to its edges or its middle. The pointer goes through
// the layer to the page, except on the children.
import { createElement, type VNode } from 'preact'
import { cssNumber } from '../helpers/look/css'
import { layerHeight } from '../helpers/look/layers'
import { styleElement } from '../model-runtime'
import type { ComponentLayout, DockingValue } from '../page/records'

export interface LayerChild {
  id: string
  isFixed?: boolean
  docked?: ComponentLayout['docked']
}
interface Layer {
  id: string
  children: VNode<any>[]
  /** How the children are docked. */
  childrenMeshParams?: readonly LayerChild[]
  /** The height of the banner above the layer. */
  quvTopAdsHeight?: number | undefined
  zIndex?: number | undefined
  /** Whether the layer is fixed in the window. Otherwise it is part of the page, and grows with its content. */
  isFixedLayer?: boolean
}

export function createLayer({
  id,
  children,
  childrenMeshParams = [],
  quvTopAdsHeight: top = 0,
  zIndex,
  isFixedLayer = true,
}: Layer): VNode | null {
  if (!children.length) return null
  const docked = new Map(childrenMeshParams.map(child => [child.id, child.docked]))
  const rules = children.map(({ props }) => `#${CSS.escape(props.id)} {${placeOf(docked.get(props.id), isFixedLayer)}}`)
  const below = `calc(100% - ${top}px)`
  const style = {
    top: 0,
    left: 0,
    width: '100%',
    marginTop: top,
    zIndex: zIndex || 50,
    display: 'grid',
    gridTemplateColumns: '1fr',
    pointerEvents: 'none',
    ...(isFixedLayer
      ? { position: 'fixed', height: below, gridTemplateRows: '1fr' }
      : { position: 'relative', height: 'auto', gridTemplateRows: `minmax(calc(${layerHeight} - ${top}px), 1fr)` }),
  }
  return createElement(
    'div',
    { id, key: id, style } as object,
    styleElement(rules.join('\n'), { id: `${id}-style`, key: 'style' }),
    children,
  )
}

const axes = [
  { before: 'left', after: 'right', center: 'hCenter', align: 'justify-self', size: 'width' },
  { before: 'top', after: 'bottom', center: 'vCenter', align: 'align-self', size: 'height' },
] as const

function placeOf(docked: ComponentLayout['docked'], isFixedLayer: boolean): string {
  const places = docked
    ? axes.map(({ before, after, center, align, size }) => {
        // A part of the page keeps its room by a margin, and the editor's preview for phones sets the sides itself. But
        // browsers take percentages of all margins from the width.
        const from = isFixedLayer && size === 'height' ? '' : 'margin-'
        if (docked[before] && docked[after]) {
          const [start, end] = [length(docked[before]), length(docked[after])]
          return `${from}${before}:calc(${start});${size}:calc(100% - (${start} + ${end}));`
        }
        // The margin is centred together with the child, which only moves it by half the margin. So we double it.
        if (docked[center]) return `${align}:center;margin-${before}:calc(2 * (${length(docked[center])}));`
        const side = docked[before] ? before : after
        return docked[side]
          ? `${align}:${side === before ? 'start' : 'end'};${from}${side}:calc(${length(docked[side])});`
          : ''
      })
    : []
  const position = isFixedLayer ? 'absolute' : 'relative'
  return `${places.join('')}position:${position};grid-area:1 / 1 / 2 / 2;pointer-events:auto;`
}

const units = [
  ['px', 'px'],
  ['vw', 'vw'],
  ['vh', 'vh'],
  ['pct', '%'],
] as const
const length = (side: DockingValue): string =>
  units.flatMap(([key, unit]) => (side[key] ? `${cssNumber(side[key])}${unit}` : [])).join(' + ') || '0px'

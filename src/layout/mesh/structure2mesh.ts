// Works out the elements and styles of a container's grid from the designed places of its children.
//
//   content part > grid wrapper > grid container > children, then wedges
//
// A rotated child is inside a wrapper, which is as high as the upright box around the child.
import type { ComponentLayout, DockingValue } from '../../page/records'
import { boundsOf } from '../place'
import { computeGridData, type GridContainer, type GridData, gapOf, type Place } from './placement'

export interface MeshChildLayout {
  id: string
  left?: number
  top?: number
  width?: number
  height?: number
  docked?: ComponentLayout['docked']
  rotationInDegrees?: number | undefined
  /** Whether the child is placed absolutely, and takes no room in the grid. */
  absolute?: boolean
  isFixed?: boolean
}
export interface MeshContainer extends GridContainer {
  width?: number | string | undefined
  fitToContentPadding?: number | string
  /**
   * The column for children that aren't docked. `alignment` is its place in the container: 0 left, 0.5 in the middle.
   */
  contentArea?: { width?: number | undefined; alignment: number } | undefined
  components?: readonly MeshChildLayout[]
}

type Style = Record<string, string | number>
/** A style rule. `own` means an element of the grid itself, whose `id` is only what follows the container's id. */
export interface MeshRule {
  of: 'own' | 'child' | 'wrapper' | 'turned'
  id: string
  style: Style
}
interface MeshRecord {
  rules: MeshRule[]
  /** The ids of the wedges, without the container's id in front. */
  wedges: string[]
  rotatedComponents: string[]
}

type Placed = MeshChildLayout & { left: number; top: number; width: number; height: number }
const placed = (child: MeshChildLayout): Placed => ({
  ...child,
  left: child.left ?? 0,
  top: child.top ?? 0,
  width: child.width ?? 0,
  height: child.height ?? 0,
})

/** `part` is the container's part that holds the children. */
export function structure2mesh(container: MeshContainer, part: string): MeshRecord {
  const all = (container.components ?? []).map(placed)
  const upright = new Map(
    all.filter(({ absolute }) => !absolute).map(child => [child.id, getComponentBoundingBox(child)]),
  )
  const grid = computeGridData(container, [...upright.values()])
  const own = (id: string, style: Style): MeshRule => ({ of: 'own', id, style })

  const rules = [
    own(part, { position: 'relative', height: 'auto', ...(container.width && { width: unitize(container.width) }) }),
    own(`${part}-gridWrapper`, {
      'pointer-events': 'none',
      // Without this the grid's negative margins would act outside the container.
      ...((grid.overflow.top || grid.overflow.bottom) && { display: 'flex' }),
    }),
    own(`${part}-gridContainer`, gridContainerStyle(container, grid)),
    ...all.flatMap((child): MeshRule[] => {
      const { id } = child
      const box = upright.get(id)
      if (!box)
        return [
          {
            of: 'child',
            id,
            style: { position: 'absolute', top: unitize(child.top), left: unitize(child.left), ...reachable },
          },
        ]
      const place = placeInGrid(box, grid, container)
      // The margin holds the distance to a docked side. The designed place on top of it would push the child outside.
      const { left: atLeft, right: atRight, hCenter } = child.docked ?? {}
      const left = atLeft || atRight ? 0 : hCenter ? length(hCenter) : unitize(child.left)
      if (!child.rotationInDegrees) {
        return [{ of: 'child', id, style: { position: 'relative', left, ...place, ...reachable } }]
      }
      return [
        { of: 'wrapper', id, style: { height: unitize(box.height), width: 0, ...place } },
        {
          of: 'turned',
          id,
          // The wrapper takes no width, and a container has no other width than that of its content.
          style: { position: 'relative', width: 'max-content', left, top: unitize(child.top - box.top), ...reachable },
        },
      ]
    }),
    ...grid.wedges.map(({ id, height, rowStart, rowEnd }) =>
      own(`${part}-${id}`, {
        visibility: 'hidden',
        height: unitize(height),
        width: 0,
        'grid-area': area(rowStart, rowEnd),
      }),
    ),
  ]
  return {
    rules,
    wedges: grid.wedges.map(({ id }) => `${part}-${id}`),
    rotatedComponents: rules.flatMap(rule => (rule.of === 'turned' ? [rule.id] : [])),
  }
}

/** Children react to the pointer again. The grid itself doesn't, so that components behind it can be reached. */
const reachable = { 'pointer-events': 'auto' }
const unitize = (value: number | string): string => (typeof value === 'number' ? `${value}px` : value)
const area = (rowStart: number, rowEnd: number): string => `${rowStart} / 1 / ${rowEnd} / 2`

/** The upright box around a child, in whole pixels. */
export function getComponentBoundingBox(child: Placed): Placed {
  const { left, top, width, height, rotationInDegrees } = child
  if (!rotationInDegrees) return child
  const box = boundsOf({ x: left, y: top, width, height }, Number(rotationInDegrees))
  return {
    ...child,
    left: Math.floor(box.x),
    top: Math.floor(box.y),
    width: Math.ceil(box.width),
    height: Math.ceil(box.height),
    rotationInDegrees: 0,
  }
}

function gridContainerStyle(container: MeshContainer, { overflow, numberOfRows, containerMinHeight }: GridData): Style {
  const { fitToContentHeight, fitToContentPadding } = container
  return {
    width: '100%',
    'min-height': unitize(containerMinHeight),
    ...(numberOfRows > 0 && {
      display: 'grid',
      // The last row takes the rest of the container's height.
      'grid-template-rows': numberOfRows > 1 ? `repeat(${numberOfRows - 1},min-content) 1fr` : '1fr',
      'grid-template-columns': '100%',
    }),
    ...(overflow.top > 0 && { 'margin-top': unitize(-overflow.top) }),
    ...(overflow.bottom > 0 && { 'margin-bottom': unitize(-overflow.bottom) }),
    ...(fitToContentHeight &&
      fitToContentPadding && { 'padding-bottom': unitize(fitToContentPadding), 'box-sizing': 'border-box' }),
  }
}

const justified = ({ left, right, hCenter }: MeshChildLayout['docked'] = {}): string =>
  right ? (left ? 'stretch' : 'end') : hCenter && !left ? 'center' : 'start'

function placeInGrid(child: Placed, grid: GridData, container: MeshContainer): Style {
  const { docked, id } = child
  const place = grid.places.get(id)!
  const area = container.contentArea
  const inColumn = area?.width ? `calc((100% - ${Number(area.width)}px) * ${Number(area.alignment)})` : 0
  const margins = [
    unitize(place.marginTop),
    docked?.right ? length(docked.right) : 0,
    marginBelow(child, place, grid, container),
    docked?.left ? length(docked.left) : docked?.hCenter ? 0 : inColumn,
  ]
  return {
    margin: margins.join(' '),
    'grid-area': `${place.rowStart} / 1 / ${place.rowEnd} / 2`,
    'justify-self': justified(docked),
    'align-self': 'start',
  }
}

function marginBelow(child: Placed, place: Place, grid: GridData, { fitToContentHeight }: MeshContainer): string {
  if (place.bottomParent && !fitToContentHeight) {
    // The grid is pulled up by what sticks out of the container. Who doesn't stick out stays inside, also when he grows.
    const below = grid.verticalArea.bottom - child.top - child.height
    const outside = Math.min(below, grid.overflow.bottom)
    return unitize(gapOf(below - outside) + outside)
  }
  return unitize(-(grid.negativeBottomTops.get(child.id) ?? 0) || place.marginBottom)
}

const units = [
  ['px', 'px'],
  ['pct', '%'],
  ['vw', 'vw'],
] as const
function length(side: DockingValue): string {
  const parts = units.flatMap(([key, unit]) => (Number(side[key]) ? [`${Number(side[key])}${unit}`] : []))
  return parts.length > 1 ? `calc(${parts.join(' + ')})` : (parts[0] ?? '0')
}

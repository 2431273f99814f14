// Functions about layout records and a few small helpers, under the names that external packages use.
import { copyIdOf, itemIdOf, templateIdOf } from '../helpers/copyIds'
import {
  type Box,
  boundsOf,
  isDockedToScreen,
  isDockedVertically,
  isStretchedHorizontally,
  isStretchedToScreen,
  isStretchedVertically,
} from '../layout/place'
import type { ComponentLayout } from '../page/records'
import { getComponentPath } from './dataAccess'
import { valueAt } from './dataAccess/paths'
import { mechanismOfSite } from './layout/layoutApi'

const boundingOf =
  (side: keyof Box) =>
  (layout: ComponentLayout): number => {
    const { x = 0, y = 0, width = 0, height = 0, rotationInDegrees } = layout
    return boundsOf({ x, y, width, height }, rotationInDegrees)[side]
  }

export interface TemplateNode {
  id: string
  components?: TemplateNode[]
  [field: string]: any
}
/** A copy of a template and everything in it, for one item. */
export function copyFor<T extends TemplateNode>(node: T, itemId: string, update?: (copy: T, original: T) => void): T {
  const components = node.components?.map(child => copyFor(child as T, itemId, update))
  const copy = { ...node, id: copyIdOf(node.id, itemId), ...(components && { components }) }
  update?.(copy, node)
  return copy
}

export const layoutHelpers = {
  layoutUtils: {
    isHorizontallyStretched: isStretchedHorizontally,
    isVerticallyStretched: isStretchedVertically,
    isVerticallyDocked: isDockedVertically,
    isVerticallyStretchedToScreen: isStretchedToScreen,
    isAspectRatioOn: ({ aspectRatio }: ComponentLayout): boolean => Boolean(aspectRatio),
    getLayoutMechanism: mechanismOfSite,
  },
  dockUtils: { isHorizontalDockToScreen: isDockedToScreen, isVerticallyDockToScreen: isStretchedToScreen },
  boundingLayout: {
    getBoundingX: boundingOf('x'),
    getBoundingY: boundingOf('y'),
    getBoundingWidth: boundingOf('width'),
    getBoundingHeight: boundingOf('height'),
  },
  displayedOnlyStructureUtil: {
    isDisplayedOnlyComponent: (id: string): boolean => templateIdOf(id) !== id,
    getRepeaterItemId: itemIdOf,
    getRepeaterTemplateId: templateIdOf,
    getUniqueDisplayedId: copyIdOf,
    getUniqueStructure: copyFor,
  },
  arrayUtils: { toTrueObj: (list: readonly string[]) => Object.fromEntries(list.map(name => [name, true])) },
  style: {
    unitize: (value: number | string): string => (typeof value === 'number' ? `${value}px` : value),
    assignStyle: ({ style }: HTMLElement, look: Partial<CSSStyleDeclaration>): unknown => Object.assign(style, look),
  },
}

export function findCompInStructure(root: unknown, viewMode: string, accepts: (component: any) => unknown): any {
  const path = getComponentPath(root, accepts, viewMode)
  return path && valueAt(root, path)
}

// Functions about layout records and a few small helpers, under the names that external packages use.
import { mapKeys, upperFirst } from 'es-toolkit'
import { copyIdOf, itemIdOf, templateIdOf } from '../helpers/copyIds'
import { getStyle, type LayoutContext, type LayoutMechanism, type Style } from '../layout/baseStyle'
import type { MeasureMap } from '../layout/measures'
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
import { mechanismOfSite } from './layout/mechanism'
import type { SiteData } from './siteData'

/**
 * Makes a reader for one side of the box that encloses a component, with its rotation taken into
 * account. The four functions of `boundingLayout` differ only in that side.
 */
const boundingOf =
  (side: keyof Box) =>
  (layout: ComponentLayout): number => {
    // Missing numbers count as 0, so a layout with only a size is taken to lie at the corner of
    // its container.
    const { x = 0, y = 0, width = 0, height = 0, rotationInDegrees } = layout
    return boundsOf({ x, y, width, height }, rotationInDegrees)[side]
  }

/**
 * A page can list its components by id or as whole nodes, and `getPageBottomChildEnd` takes both.
 */
type Children = readonly (string | { id: string })[]
interface PageNode {
  components?: Children
  mobileComponents?: Children
}

export interface TemplateNode {
  id: string
  components?: TemplateNode[]
  [field: string]: any
}
/** A copy of a template and everything in it, for one item. */
export function copyFor<T extends TemplateNode>(node: T, itemId: string, update?: (copy: T, original: T) => void): T {
  // The children are copied first, so `update` meets the innermost nodes before those around them.
  const components = node.components?.map(child => copyFor(child as T, itemId, update))
  // The copy is shallow apart from `id` and `components`: all other fields still point to the
  // values of the template. An `update` should replace such a value and not change it in place, or
  // the template changes too.
  const copy = { ...node, id: copyIdOf(node.id, itemId), ...(components && { components }) }
  // The copy already has its new id and its finished children here. The return value is ignored,
  // so `update` has to change the copy itself.
  update?.(copy, node)
  return copy
}

export const layoutHelpers = {
  layoutUtils: {
    isHorizontallyStretched: isStretchedHorizontally,
    isVerticallyStretched: isStretchedVertically,
    isVerticallyDocked: isDockedVertically,
    isVerticallyStretchedToScreen: isStretchedToScreen,
    // A ratio of 0 counts as off, like a missing one.
    isAspectRatioOn: ({ aspectRatio }: ComponentLayout): boolean => Boolean(aspectRatio),
    getLayoutMechanism: (site: SiteData) => mechanismOfSite(site),
    /** A popup notes its own width and place. Other pages are as wide as the site. */
    getRootWidth: ({ width }: MeasureMap, rootId: string, siteWidth: number): number =>
      width[`ROOT_${rootId}`] ?? siteWidth,
    // Only a missing entry falls back to the site. A popup at 0 keeps its 0.
    getRootLeft: ({ left }: MeasureMap, rootId: string, siteX: number): number => left[`ROOT_${rootId}`] ?? siteX,
    // The left can be negative: a width of 1200 in a container of 980 gives -110, so it sticks out
    // equally on both sides.
    stretchInCenteredContainer: (container: number, width: number) => ({ width, left: (container - width) / 2 }),
    /** The bottom edge of the lowest component on a page. */
    getPageBottomChildEnd(
      { top, height }: MeasureMap,
      _nodes: unknown,
      isMobile: boolean,
      { structure: { components = [], mobileComponents } }: { structure: PageNode },
    ): number {
      // The mobile list is used when it exists, even if it is empty. A page without one falls back
      // to its usual components.
      const ids = ((isMobile && mobileComponents) || components).map(child =>
        typeof child === 'string' ? child : child.id,
      )
      // The 0 is the result for a page without components. Tops of 100 and 20 with heights of 50
      // and 200 give 220, and a component without measures counts as 0.
      return Math.max(0, ...ids.map(id => (top[id] ?? 0) + (height[id] ?? 0)))
    },
    /** The place and size of a component, as styles. */
    getStyle: (layout: ComponentLayout, context: LayoutContext, mechanism: LayoutMechanism): Style =>
      getStyle(layout, () => context, mechanism),
  },
  dockUtils: { isHorizontalDockToScreen: isDockedToScreen, isVerticallyDockToScreen: isStretchedToScreen },
  boundingLayout: {
    getBoundingX: boundingOf('x'),
    getBoundingY: boundingOf('y'),
    getBoundingWidth: boundingOf('width'),
    getBoundingHeight: boundingOf('height'),
  },
  displayedOnlyStructureUtil: {
    // An id that is its own template id belongs to no copy, so the comparison is enough.
    isDisplayedOnlyComponent: (id: string): boolean => templateIdOf(id) !== id,
    getRepeaterItemId: itemIdOf,
    getRepeaterTemplateId: templateIdOf,
    getUniqueDisplayedId: copyIdOf,
    getUniqueStructure: copyFor,
  },
  arrayUtils: { toTrueObj: (list: readonly string[]) => Object.fromEntries(list.map(name => [name, true])) },
  style: {
    // Only numbers get a unit: 12 becomes '12px', while '50%' stays as it is.
    unitize: (value: number | string): string => (typeof value === 'number' ? `${value}px` : value),
    /** Some browsers know a few styles only by names of their own. */
    prefix: (look: Readonly<Record<string, unknown>>) => ({
      ...look,
      ...mapKeys(look, (_, name) => `Webkit${upperFirst(name)}`),
    }),
    // Styles that `look` doesn't name stay on the element. The result is the style object and not
    // the element.
    assignStyle: ({ style }: HTMLElement, look: Partial<CSSStyleDeclaration>): unknown => Object.assign(style, look),
  },
}

/**
 * Looks for the path first and then reads the component at it. If there is no path, that empty
 * result is returned in its place.
 */
export function findCompInStructure(root: unknown, viewMode: string, accepts: (component: any) => unknown): any {
  const path = getComponentPath(root, accepts, viewMode)
  return path && valueAt(root, path)
}

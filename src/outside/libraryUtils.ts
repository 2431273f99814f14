// Functions of the component library that place components in layers, and animate their parts.
import { getMasterPageChildrenGroups, inVisualOrder } from '../components/containers/masterPageGroups'
import { placeStructuralChild } from '../components/containers/structuralChildren'
import { createLayer } from '../components/layers'
import type { ComponentLayout } from '../page/records'
import type { AnimationsInstance } from './animations/instance'
import { elementsOf, partsNamed, type References } from './animations/parts'
import type { Played } from './animations/played'
import { type Request, startAll } from './animations/queue'

/**
 * The flags as callers write them. `placed` translates the two pinned ones, so renaming a field
 * here breaks callers, while the names that `placeStructuralChild` expects can change without them
 * noticing.
 */
interface Placing {
  siteWidth: number
  isCurrentPageLandingPage?: boolean
  isPinnedRootExp?: boolean
  isPinnedRoot?: boolean
}
/**
 * Hands `isPinnedRootExp` on as `hasPinnedRoots` and `isPinnedRoot` as `isInPinnedRoot`. A flag
 * that is left out counts as false. The remaining fields travel unchanged in `site`.
 */
const placed = (
  child: Parameters<typeof placeStructuralChild>[0],
  layout: ComponentLayout,
  { isPinnedRootExp: hasPinnedRoots = false, isPinnedRoot: isInPinnedRoot = false, ...site }: Placing,
) => placeStructuralChild(child, layout, { ...site, hasPinnedRoots, isInPinnedRoot })

/**
 * `GROUP_TYPES` maps each of these names to itself, so `GROUP_TYPES.PINNED` is 'PINNED'.
 */
const types = ['LEGACY_GAPS', 'OTHER', 'PAGES_CONTAINER', 'PINNED', 'SOAP', 'STRUCTURAL'] as const

export const libraryUtils = {
  pinnedLayerHelper: { createPinnedLayer: createLayer },
  lightboxLayerHelper: { createLightboxLayer: createLayer },
  masterPageUtils: {
    GROUP_TYPES: Object.fromEntries(types.map(type => [type, type])),
    /** With `isSorted`, the groups come in the order in which they are seen, and their layouts get z-indexes. */
    getMasterPageChildrenGroups(
      ids: readonly string[],
      layouts: Record<string, ComponentLayout & { zIndex?: number }>,
      isMobileView: boolean,
      isSorted?: boolean,
    ) {
      const groups = getMasterPageChildrenGroups(ids, layouts, isMobileView)
      // Without sorting, the layouts of the caller stay as they are.
      if (!isSorted) return groups
      const sorted = inVisualOrder(groups, layouts)
      // This writes into the layout objects that the caller passed, not into copies. An id that
      // has a z-index but no layout is skipped.
      for (const [id, zIndex] of Object.entries(sorted.zIndexes)) if (layouts[id]) layouts[id].zIndex = zIndex
      return sorted.groups
    },
    structuralChildrenEnhancerMap: { SITE_HEADER: placed, SITE_FOOTER: placed, BACK_TO_TOP_BUTTON: placed },
  },
  animationsQueueHandler: {
    // The caller owns `live`. The small object with `set` and `delete` lets `startAll` change that
    // record in place, so the caller sees by id which sequences are there.
    flushQueue: (
      engine: AnimationsInstance,
      requests: Request[],
      live: Record<string, Played>,
      isDebugMode?: boolean,
    ): void =>
      startAll(
        engine,
        requests,
        { set: (id, sequence) => (live[id] = sequence), delete: id => delete live[id] },
        { isDebugMode },
      ),
    // Works in two steps: `partsNamed` resolves the names within the component, then `elementsOf`
    // turns the parts into HTML elements.
    getElementsByRefs: (component: Parameters<typeof partsNamed>[0], names: References): HTMLElement[] =>
      elementsOf(partsNamed(component, names)),
  },
}

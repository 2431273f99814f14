// The next page is shown as soon as the window can be filled. What begins below it follows, and nobody waits for its data.

import { beginsBelow } from '../../helpers/look/belowWindow'
import { isFilled, own } from '../../helpers/records'
import { dictionary, type Read, record, type Source } from '../../model-runtime'
import { input } from '../input/inputModel'
import { currentRootIds, primaryPageId } from '../site/site'
import { traits } from './pageStructure'
import { compIdsByType, originalStructure, structure } from './structure'

/** The children of a page that begin further down than this. */
export function childrenBelow($: Read, pageId: string | undefined, end: number): string[] {
  const { components = [] } = $(originalStructure, pageId) ?? {}
  return components.filter(id => beginsBelow($(originalStructure, id)?.layout, end))
}

/** What nobody waits for: all that begins below the window with which the page has opened, and pages that aren't shown. */
const unawaited = record(($): Record<string, true> => {
  const end = $(input('NavigationBaseAspect/seenEnd')) ?? Infinity
  const below = [...$(traits).pageIds].filter(id => id && !$(currentRootIds).includes(id))
  const collect = (ids: readonly string[], above: number): void => {
    for (const id of ids) {
      const { layout, components = [] } = $(originalStructure, id) ?? {}
      if (beginsBelow(layout, end, above)) below.push(id)
      // What is fixed or docked may be anywhere, and so may all that is in it.
      else if (!layout?.fixedPosition && !layout?.docked) collect(components, above + (layout?.y ?? 0))
    }
  }
  if (end !== Infinity) collect($(originalStructure, $(primaryPageId))?.components ?? [], 0)
  return dictionary(below.map(id => [id, true] as const))
})

/** Component ids by type, of those that the visitor waits for. */
export const awaitedIdsByType = record($ => {
  const [all, others, nodes] = [$(compIdsByType), $(unawaited), $(structure)]
  if (!isFilled(others)) return all
  const isAwaited = (id: string | undefined): boolean => !id || (!own(others, id) && isAwaited(own(nodes, id)?.parent))
  return dictionary(
    Object.entries(all).flatMap(([type, ids]) => {
      const awaited = ids.filter(isAwaited)
      return awaited.length ? [[type, awaited] as const] : []
    }),
  )
})

/** Reads as if the page ended where the window does. */
export const inWindow = ($: Read): Read =>
  ((source: Source<any>, ...key: [string]) => $(source === compIdsByType ? awaitedIdsByType : source, ...key)) as Read

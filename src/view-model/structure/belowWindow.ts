// The next page is shown as soon as the window can be filled. What begins below it follows, and nobody waits for its data.

import { beginsBelow } from '../../helpers/look/belowWindow'
import { isFilled, own } from '../../helpers/records'
import { dictionary, type Read, record, type Source } from '../../model-runtime'
import { windowObject } from '../input/browser'
import { input } from '../input/inputModel'
import { layoutMechanism } from '../site/layoutSettings'
import { leavingPageId, primaryPageId } from '../site/site'
import { compIdsByType, originalStructure, structure } from './structure'

/** The children of a page that begin below the window. */
export function childrenBelow($: Read, pageId: string | undefined): string[] {
  const height = $(windowObject)?.innerHeight
  const { components = [] } = $(originalStructure, pageId) ?? {}
  if (!height || $(layoutMechanism) !== 'anchors') return []
  return components.filter(id => beginsBelow($(originalStructure, id)?.layout, height))
}

/**
 * What nobody waits for: the parts below the window of a page that has opened at its top, and the page that is being
 * left.
 */
const unawaited = record(($): Record<string, true> => {
  const [shown, leaving] = [$(primaryPageId), $(leavingPageId)]
  const below = $(input('NavigationBaseAspect/opensAtTop')) ? childrenBelow($, shown) : []
  if (leaving && leaving !== shown) below.push(leaving)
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

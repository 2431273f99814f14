// The next page is shown as soon as the window can be filled. What begins below it follows, and nobody waits for its data.

import { beginsBelow } from '../../helpers/look/belowWindow'
import { isFilled, own } from '../../helpers/records'
import { dictionary, type Read, record, type Source } from '../../model-runtime'
import { windowObject } from '../input/browser'
import { input } from '../input/inputModel'
import { layoutMechanism } from '../site/layoutSettings'
import { traits } from './pageStructure'
import { compIdsByType, structure } from './structure'

/**
 * The children of pages that begin below the window. Pages that the visitor has seen before count as a whole, because
 * they may open where he left them.
 */
export const partsBelow = record(($): Record<string, true> => {
  const { prevPages = [], opensAtTop } = $(input('NavigationBaseAspect')) ?? {}
  const height = $(windowObject)?.innerHeight
  if (!opensAtTop || !height || $(layoutMechanism) !== 'anchors') return {}
  const nodes = $(structure)
  const pages = [...$(traits).pageIds].filter(id => !prevPages.includes(id))
  const below = pages.flatMap(
    id => own(nodes, id)?.components?.filter(part => beginsBelow(own(nodes, part)?.layout, height)) ?? [],
  )
  return dictionary(below.map(id => [id, true] as const))
})

/** Component ids by type, without those below the window. */
export const awaitedIdsByType = record($ => {
  const [all, below, nodes] = [$(compIdsByType), $(partsBelow), $(structure)]
  if (!isFilled(below)) return all
  const isAwaited = (id: string | undefined): boolean => !id || (!own(below, id) && isAwaited(own(nodes, id)?.parent))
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

// Finds the copy that a component means. This code comes with the features that make copies.
import { maxBy } from 'es-toolkit'
import { itemIdOf, REF_DELIMITER, templateIdOf } from '../../helpers/copyIds'
import type { Read } from '../../model-runtime'
import { currentRootIds } from '../site/site'
import { templateChildrenToInflatedRefIds } from './pageStructure'
import { templatesToDisplayedOnly } from './repeaters'
import { renderedStructure, structure } from './structure'

/** The copy in the same item of a repeater, else in the same block, else in the block around that, else the first. */
export function nearestCopy(id: string, compId: string, $: Read): string {
  // Mostly it stands beside the component. To compare all copies for each card takes seconds with some hundred cards.
  const template = templateIdOf(compId)
  const beside = /^.*_r_|$/.exec(template)![0] + id + compId.slice(template.length)
  if (beside !== id && $(structure, beside) && !$(templatesToDisplayedOnly, beside)) return beside
  // That list begins with the last reference.
  const originals = [id, ...[...($(templateChildrenToInflatedRefIds, id) ?? [])].reverse()]
  const all = originals.flatMap(one => $(templatesToDisplayedOnly, one) ?? one)
  if (all.length === 1) return all[0]!
  const pages: unknown[] = [...$(currentRootIds), undefined]
  // The original of a widget is known to the page, but not on it.
  const shown = all.filter(one => {
    const node = $(renderedStructure, one)
    return node && pages.includes(node.metaData?.pageId)
  })
  return maxBy(shown, one => nearness(one, compId)) ?? id
}

/** How many blocks two components share, and a little more in the same item of a repeater. */
function nearness(one: string, other: string): number {
  const [blocks, others] = [one, other].map(id => id.split(REF_DELIMITER).slice(0, -1))
  const apart = blocks!.findIndex((block, depth) => block !== others![depth])
  return (apart < 0 ? blocks!.length : apart) + (itemIdOf(one) === itemIdOf(other) ? 0.5 : 0)
}

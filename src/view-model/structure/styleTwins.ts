// Styles that differ by their id alone. The server writes a page with the first of them, and so do we: one sheet for all,
// and the same classes.
import { groupBy } from 'es-toolkit'
import { isFilled, own } from '../../helpers/records'
import { mapValues, pickItems, record, type Collection, type Source } from '../../model-runtime'
import type { DataItem, StructureNode } from '../../page/records'
import { siteData } from '../data/data'
import { experimentValue } from '../input/experiments'
import { isPreview } from '../site/site'

const contentOf = (style: DataItem): string => JSON.stringify({ ...style, id: null })
/** Text is dear to make of a whole theme: only styles that look the same are compared by theirs. */
const lookOf = ({ skin, style }: DataItem): string => `${skin} ${Object.values(style?.properties ?? {}).join()}`

/** By id the earlier twin, for styles that have one. */
const twins = record(($): Record<string, string> => {
  if ($(isPreview) || $(experimentValue, 'bv_mergeStylesInSiteAssets') === 'new') return {}
  const alike = Object.values(groupBy(Object.values($(siteData.theme_data) ?? {}), lookOf)).filter(group => group.length > 1)
  return Object.fromEntries(
    alike.flatMap(group =>
      Object.values(groupBy(group, contentOf)).flatMap(([first, ...others]) => others.map(({ id }) => [id, first!.id])),
    ),
  )
})

const keepsItsStyle = ({ componentType }: StructureNode): boolean => componentType?.startsWith('wysiwyg.viewer.components.tpapps.TPAWidget')

/** The nodes that wear a later twin, in the style of the first. */
export function inSharedStyles(nodes: Source<Record<string, StructureNode>>): Collection<StructureNode> {
  const wearers = record($ => {
    const ids = $(twins)
    return isFilled(ids) ? pickItems($(nodes), node => own(ids, node.styleId) && !keepsItsStyle(node)) : {}
  })
  return mapValues(wearers, (node, _, $) => ({ ...node, styleId: $(twins, node.styleId)! }))
}

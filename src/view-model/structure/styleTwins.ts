// Style twins: styles that are equal except for their ids. Their components all use one of them, so one style sheet is
// enough. It is the one with the lowest id: the server must find the same, and there the pages may come in another order.
import { groupBy } from 'es-toolkit'
import { isFilled, own } from '../../helpers/records'
import { type Collection, mapValues, pickItems, record, type Source } from '../../model-runtime'
import type { DataItem, StructureNode } from '../../page/records'
import { siteData } from '../data/data'
import { experimentValue } from '../input/experiments'
import { isPreview } from '../site/site'

const contentOf = (style: DataItem): string => JSON.stringify({ ...style, id: null })
/** A quick first comparison. Only styles that agree here are compared as whole JSON texts, which take long to make. */
const lookOf = ({ skin, style }: DataItem): string => `${skin} ${Object.values(style?.properties ?? {}).join()}`

/** The twin with the lowest id, for all others. */
const twins = record(($): Record<string, string> => {
  if ($(isPreview) || $(experimentValue, 'bv_mergeStylesInSiteAssets') === 'new') return {}
  const alike = Object.values(groupBy(Object.values($(siteData.theme_data) ?? {}), lookOf)).filter(
    group => group.length > 1,
  )
  return Object.fromEntries(
    alike.flatMap(group =>
      Object.values(groupBy(group, contentOf)).flatMap(same => {
        const [first, ...others] = same.map(({ id }) => id).sort()
        return others.map(id => [id, first!])
      }),
    ),
  )
})

const keepsItsStyle = ({ componentType }: StructureNode): boolean =>
  componentType?.startsWith('wysiwyg.viewer.components.tpapps.TPAWidget')

/** The nodes whose style has a twin with a lower id, with that one instead. */
export function inSharedStyles(nodes: Source<Record<string, StructureNode>>): Collection<StructureNode> {
  const wearers = record($ => {
    const ids = $(twins)
    return isFilled(ids) ? pickItems($(nodes), node => own(ids, node.styleId) && !keepsItsStyle(node)) : {}
  })
  return mapValues(wearers, (node, _, $) => ({ ...node, styleId: $(twins, node.styleId)! }))
}

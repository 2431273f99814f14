// The CSS of styles that vary by the size of the screen. Only responsive sites need it.
import { isFilled } from '../../helpers/records'
import { type Read, value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { data } from '../data/data'
import { removeHash } from '../data/referenceFields'
import { type CssOfEntry, textOf } from './styles'

/** How a style's relations to breakpoints are stored. It depends on the age of the site. */
const breakpointRelationNames = value($ =>
  isFilled($(data.breakpoints_data))
    ? {
        breakpointRelationType: 'BreakpointRelation',
        conditionQuery: 'breakpoint',
        refProperty: 'ref',
        breakpointsDataMap: 'breakpoints_data' as const,
      }
    : {
        breakpointRelationType: 'VariantRelation',
        conditionQuery: 'variants',
        refProperty: 'to',
        breakpointsDataMap: 'variants_data' as const,
      },
)

const breakpointIds = value($ =>
  Object.values($(data[$(breakpointRelationNames).breakpointsDataMap]))
    .filter(item => item.type === 'BreakpointsData')
    .flatMap(item =>
      ((item['values'] ?? []) as (string | DataItem)[]).map(entry =>
        typeof entry === 'string' ? removeHash(entry) : entry?.id,
      ),
    ),
)

/** The CSS of a responsive style: the general rules first, then those for each breakpoint, in the site's order. */
export function screenStyleCss(style: DataItem, cssOfEntry: CssOfEntry, $: Read): string {
  const { breakpointRelationType, conditionQuery, refProperty, breakpointsDataMap } = $(breakpointRelationNames)
  const byBreakpoint = new Map<string, string>()
  for (const entry of (style['values'] ?? []) as DataItem[]) {
    const isRelation = entry?.type === breakpointRelationType
    const condition = isRelation ? [entry[conditionQuery]].flat()[0] : ''
    const target = isRelation ? entry[refProperty] : entry
    const css = textOf(target, cssOfEntry)
    if (css) byBreakpoint.set(removeHash(condition?.id ?? condition ?? ''), css)
  }
  const rules = $(breakpointIds).flatMap(id => {
    const [css, range] = [byBreakpoint.get(id), $(data[breakpointsDataMap], id)]
    // Without a range the rules would apply to all screen sizes.
    return css && range ? [mediaQuery(range as Range, css)] : []
  })
  return [byBreakpoint.get(''), ...rules].filter(Boolean).join('\n')
}

interface Range {
  min?: number
  max?: number
}
function mediaQuery({ min, max }: Range, css: string): string {
  const bounds = [min && `(min-width: ${Number(min)}px)`, max && `(max-width: ${Number(max)}px)`].filter(Boolean)
  return bounds.length ? `@media ${bounds.join(' and ')} {\n    ${css}\n}` : css
}

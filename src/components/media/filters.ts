// Picture filters: an invisible drawing contains the filter, and the picture's style refers to it.
import { createElement, type VNode } from 'preact'
import { type FilterParams, getFilter, isFilterExists } from '../../helpers/markup/svgFilters'
import type { Styles } from '../../helpers/pictures'

export interface FilterEffect {
  /** The filter's name, or "none". */
  effectType?: string
  [param: string]: unknown
}

export function filterOf(filterEffect: FilterEffect | null | undefined): { name: string; params: FilterParams } {
  const { effectType, ...params } = filterEffect ?? {}
  return { name: effectType && effectType !== 'none' ? effectType : '', params }
}

/**
 * Makes an id safe for markup and for `url(#…)`. The ids of copies in repeaters contain texts from the site's database.
 */
export const reference = (id: string): string => id.replace(/[^\w-]/g, sign => `.${sign.charCodeAt(0)}`)

const unseen = { width: 0, height: 0, left: 0, top: 0, overflow: 'hidden', position: 'absolute' }
/** An invisible drawing that only contains definitions. */
export const definitions = (id: string, content: object, ...children: VNode[]): VNode => {
  const defs = createElement('defs', content, ...children)
  return createElement('svg', { id: `svg${id}`, key: id, version: '1.1', style: unseen } as object, defs) as VNode
}

export const getFilterComponent = (filterId: string, effect: string, params: FilterParams): VNode =>
  definitions(filterId, { dangerouslySetInnerHTML: { __html: getFilter(filterId, effect, params) } })

/** The style for an element with a filter. Without the outline, some browsers cut off the filter at the edges. */
export const getCssStyleForFilterUse = (filterId: string): Styles => ({
  filter: `url(#${filterId})`,
  outline: '1px solid transparent',
})

const IMAGE_FILTER_NOT_VALID = {
  errorName: 'IMAGE_FILTER_NOT_VALID',
  packageName: 'components',
  errorCode: 556,
  severity: 'error',
  params: { p1: 'filterName' },
}
type Report = (definition: typeof IMAGE_FILTER_NOT_VALID, params: { filterName: string }) => void

/** The name of the filter. It is empty if there is no filter. Unknown filters are reported. */
export function getValidFilterName(filterEffect: FilterEffect | null | undefined, report?: Report): string {
  const { name: filterName } = filterOf(filterEffect)
  if (!filterName || isFilterExists(filterName)) return filterName
  report?.(IMAGE_FILTER_NOT_VALID, { filterName })
  return ''
}

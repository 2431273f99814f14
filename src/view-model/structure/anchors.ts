// The anchors of the page, to which links, menus and applications can lead.

import { TOP } from '../../helpers/look/belowWindow'
import { type Read, value } from '../../model-runtime'
import { primaryPageId } from '../site/site'
import { pageAnchorItems } from '../site/siteMap'
import { compLayout } from './component'
import { structure } from './structure'

export interface Anchor {
  compId: string
  id: string
  name: string
  type: string
  pageId: string | undefined
}
export const pageTopAnchor = ($: Read, name = '', pageId = $(primaryPageId)): Anchor => ({
  compId: 'PAGE_TOP_ANCHOR',
  id: TOP,
  name,
  type: 'Anchor',
  pageId,
})

/** How far down the page a component was designed to be: an anchor can stand in a strip. */
const placeOf = (id: string | undefined, $: Read): number =>
  id ? (compLayout(id, $)?.y ?? 0) + placeOf($(structure, id)?.parent, $) : 0

/** A page's anchors in their designed order. Those that this view doesn't have come last. */
export function anchorsOf(page: string | undefined, $: Read): Anchor[] {
  const orderOf = ({ compId }: Anchor): number => (compLayout(compId, $) ? placeOf(compId, $) : Infinity)
  const anchors = Object.values($(pageAnchorItems, page) ?? {}).map(
    ({ id, compId, name, type, metaData }): Anchor => ({
      compId: compId as string,
      id,
      name,
      type,
      pageId: metaData?.['pageId'] as string,
    }),
  )
  return anchors.sort((one, other) => Math.sign(orderOf(one) - orderOf(other)) || 0)
}
export const pageAnchors = value($ => anchorsOf($(primaryPageId), $))

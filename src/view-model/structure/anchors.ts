// The anchors of the page, to which links, menus and applications can lead.

import { TOP } from '../../helpers/look/belowWindow'
import { type Read, value } from '../../model-runtime'
import { primaryPageId } from '../site/site'
import { currentPageAnchorItems } from '../site/siteMap'
import { compLayout } from './component'

export interface Anchor {
  compId: string
  id: string
  name: string
  type: string
  pageId: string | undefined
}
export const pageTopAnchor = ($: Read, name = ''): Anchor => ({
  compId: 'PAGE_TOP_ANCHOR',
  id: TOP,
  name,
  type: 'Anchor',
  pageId: $(primaryPageId),
})

/** The page's anchors in their designed order. Those that this view doesn't have come last. */
export const pageAnchors = value($ => {
  const placeOf = ({ compId }: Anchor): number => compLayout(compId, $)?.y ?? Infinity
  const anchors = Object.values($(currentPageAnchorItems)).map(
    ({ id, compId, name, type, metaData }): Anchor => ({
      compId: compId as string,
      id,
      name,
      type,
      pageId: metaData?.['pageId'] as string,
    }),
  )
  return anchors.sort((one, other) => Math.sign(placeOf(one) - placeOf(other)) || 0)
})

// Props of widgets that show content of other services: drawings, maps, and buttons to share a page.
import { renderLink } from '../../../helpers/addresses/links'
import { own } from '../../../helpers/records'
import { mapValues } from '../../../model-runtime'
import type { DataItem } from '../../../page/records'
import { input } from '../../input/inputModel'
import { resolvedSiteData } from '../../site/addresses'
import { popupPage, primaryPage } from '../../site/site'
import { compData } from '../../structure/component'
import { compTypes } from '../../structure/structure'
import { svgShapes } from '../../styles/shapes'
import type { ComponentProps } from '../rows'

/** The sizes of share buttons by style. The width counts until the button's frame has reported its own. */
const shareButtons: Readonly<Record<string, readonly [width: number, height: number]>> = {
  Button: [100, 21],
  ButtonWithoutCounter: [64, 21],
  Link: [50, 21],
  LinkWithoutIcon: [30, 21],
  Icon: [32, 32],
}
const nothing = {}
const isFirstRender = input('ssrModel/isFirstRenderAfterSSR')

export const widgetProps = {
  'RawSvg.getRawSVG': (id, $) => $(svgShapes, compData(id, $)?.['svgId'])?.content ?? '',
  'Pinterest.data': (id, $) => $(input('pinterestWidgetAspect'))?.componentsData?.[id] ?? nothing,
  'GoogleMap.locations': mapValues(compTypes, (_, id, $) => {
    const locations: unknown = compData(id, $)?.['locations']
    if (!Array.isArray(locations)) return null
    const page = $(popupPage) ?? $(primaryPage)
    return locations.map((location: DataItem) => ({
      ...location,
      locationLinkAttributes: location['link'] ? renderLink(location['link'], $(resolvedSiteData), page) : {},
    }))
  }),
  'VK.size': mapValues(compTypes, (_, id, $) => {
    const [usual, height] = own(shareButtons, compData(id, $)?.['style']) ?? shareButtons['Button']!
    const reported = $(isFirstRender) ? undefined : $(input('vkShareAspect'))?.sizes?.[id]?.width
    return { width: reported || usual, height }
  }),
} satisfies ComponentProps

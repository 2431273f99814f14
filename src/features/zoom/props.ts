// Props for galleries whose pictures aren't part of a page.
import { value } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { handler, type SiteProps } from '../../view-model/props/rows'
import { isZoomOpened } from './model'

export const siteProps = {
  isZoomOpened,
  'NonPageItemZoom.zoom': handler('setNonPageItemZoom'),
  'NonPageItemZoom.unzoom': handler('unsetNonPageItemZoom'),
  'NonPageItemZoom.currentItem': value($ => $(input('NonPageItemZoomAspect/nonPageItemZoom'))),
} satisfies SiteProps

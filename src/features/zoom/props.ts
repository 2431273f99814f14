// What galleries ask for to show a picture that no page holds.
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

// The open picture: the one that the address names, or one that a component has set.
import { value } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { input } from '../../view-model/input/inputModel'
import { currentNavigationInfo } from '../../view-model/site/site'

const pageItem = value($ => itemOf($, 'document_data', $(currentNavigationInfo)?.pageItemId))
export const nonPageItemZoom = input('NonPageItemZoomAspect/nonPageItemZoom')
export const zoomedItem = value(($): DataItem | undefined =>
  $(pageItem)?.type === 'Image' ? $(pageItem)! : $(nonPageItemZoom)?.image,
)
export const isZoomOpened = value($ => $(zoomedItem) !== undefined)

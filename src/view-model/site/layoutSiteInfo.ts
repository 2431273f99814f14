// One record with the facts about the site that a layout run needs.
import { value } from '../../model-runtime'
import { devicePixelRatio } from '../input/browser'
import { input, rendererModel, serviceTopology } from '../input/inputModel'
import { pageDataItemsById } from './pages'
import { effectiveRenderFlags } from './renderFlags'
import { currentNavigationInfo, isPreview } from './site'

/**
 * Gathers inputs as they are and facts already worked out from them. `renderFlags` are the merged
 * flags, not the host's raw ones, and `isViewerMode` is the opposite of preview.
 * `pagesDataItemsMap` has the items of pages by id, without the master page, which
 * `pageDataItemsWithMasterPage` would add.
 */
export const layoutSiteInfo = value($ => ({
  publicModel: $(input('publicModel')),
  documentServicesModel: $(input('documentServicesModel')),
  rendererModel: $(rendererModel),
  serviceTopology: $(serviceTopology),
  requestModel: $(input('requestModel')),
  quvBiSession: $(input('quvBiSession')),
  primaryPageNavigationInfo: $(currentNavigationInfo),
  devicePixelRatio: $(devicePixelRatio),
  getNonPageItemZoomData: $(input('NonPageItemZoomAspect/nonPageItemZoom')),
  urlFormatModel: $(rendererModel).urlFormatModel,
  pagesDataItemsMap: $(pageDataItemsById),
  isViewerMode: !$(isPreview),
  renderFlags: $(effectiveRenderFlags),
}))

// How the page is laid out: by anchors that we enforce, or by grids that the browser does.
import type { LayoutMechanism } from '../../layout/baseStyle'
import { value } from '../../model-runtime'
import { browserFlags } from '../input/browser'
import { isOpen } from '../input/experiments'
import { viewerModel } from '../input/inputModel'
import { effectiveRenderFlags } from './renderFlags'
import { masterPageData, queryValue } from './site'

export const layoutSettings = value($ => ($(masterPageData)?.['layoutSettings'] ?? {}) as Record<string, unknown>)

export const layoutMechanism = value(($): LayoutMechanism => {
  const forced = queryValue($, 'layoutMechanism') ?? $(effectiveRenderFlags).layoutMechanism
  if (forced) return forced === 'mesh' ? 'mesh' : 'anchors'
  if (!$(isOpen, 'sv_meshLayout') || !$(browserFlags).cssGridSupported) return 'anchors'
  const wanted = $(layoutSettings)['mechanism'] ?? ($(viewerModel)?.siteMeshReady && 'mesh')
  return wanted === 'mesh' ? 'mesh' : 'anchors'
})

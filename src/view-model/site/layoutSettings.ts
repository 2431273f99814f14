// How the page is laid out: by anchors that we enforce, or by grids that the browser does.
import type { LayoutMechanism } from '../../layout/baseStyle'
import { value } from '../../model-runtime'
import { browserFlags } from '../input/browser'
import { isOpen } from '../input/experiments'
import { viewerModel } from '../input/inputModel'
import { effectiveRenderFlags } from './renderFlags'
import { masterPageData, queryValue } from './site'

export const layoutSettings = value($ => ($(masterPageData)?.['layoutSettings'] ?? {}) as Record<string, unknown>)

/** What the address or the page asks for counts first. All but grids means anchors. */
export const mechanismOf = (forced: unknown, hasGrids: boolean, wanted: () => unknown): LayoutMechanism =>
  (forced || (hasGrids && wanted())) === 'mesh' ? 'mesh' : 'anchors'

export const layoutMechanism = value($ =>
  mechanismOf(
    queryValue($, 'layoutMechanism') ?? $(effectiveRenderFlags).layoutMechanism,
    Boolean($(isOpen, 'sv_meshLayout') && $(browserFlags).cssGridSupported),
    () => $(layoutSettings)['mechanism'] ?? ($(viewerModel)?.siteMeshReady && 'mesh'),
  ),
)

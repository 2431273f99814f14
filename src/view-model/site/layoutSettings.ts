// Whether the page is laid out by anchors, which our layout engine enforces, or by grids of the browser ("mesh").
import type { LayoutMechanism } from '../../layout/baseStyle'
import { value } from '../../model-runtime'
import { everydayBrowserFlags } from '../input/browser'
import { isOpen } from '../input/experiments'
import { viewerModel } from '../input/inputModel'
import { effectiveRenderFlags } from './renderFlags'
import { masterPageData, queryValue } from './site'

export const layoutSettings = value($ => ($(masterPageData)?.['layoutSettings'] ?? {}) as Record<string, unknown>)

/** `forced`, from the address or the page, wins over the site's own setting. Everything but "mesh" means anchors. */
export const mechanismOf = (forced: unknown, hasGrids: boolean, wanted: () => unknown): LayoutMechanism =>
  (forced || (hasGrids && wanted())) === 'mesh' ? 'mesh' : 'anchors'

export const layoutMechanism = value($ =>
  mechanismOf(
    queryValue($, 'layoutMechanism') ?? $(effectiveRenderFlags).layoutMechanism,
    Boolean($(isOpen, 'sv_meshLayout') && $(everydayBrowserFlags).cssGridSupported),
    () => $(layoutSettings)['mechanism'] ?? ($(viewerModel)?.siteMeshReady && 'mesh'),
  ),
)

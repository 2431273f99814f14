// Whether the page is laid out by anchors, which our layout engine enforces, or by grids of the browser ("mesh").
import type { LayoutMechanism } from '../../layout/baseStyle'
import { value } from '../../model-runtime'
import { everydayBrowserFlags } from '../input/browser'
import { isOpen } from '../input/experiments'
import { viewerModel } from '../input/inputModel'
import { parts } from '../joints'
import { effectiveRenderFlags } from './renderFlags'
import { isResponsive, masterPageData, queryValue } from './site'

export const layoutSettings = value($ => ($(masterPageData)?.['layoutSettings'] ?? {}) as Record<string, unknown>)

/** `forced`, from the address or the page, wins over the site's own setting. Everything but "mesh" means anchors. */
export const mechanismOf = (forced: unknown, hasGrids: boolean, wanted: () => unknown): LayoutMechanism =>
  (forced || (hasGrids && wanted())) === 'mesh' ? 'mesh' : 'anchors'

/**
 * How the site wants to be laid out. Responsive sites have a style sheet for that, and never get grids of ours, whatever
 * their records say.
 */
export const wantedMechanism = value($ =>
  $(isResponsive)
    ? 'anchors'
    : mechanismOf(
        queryValue($, 'layoutMechanism') ?? $(effectiveRenderFlags).layoutMechanism,
        Boolean($(isOpen, 'sv_meshLayout') && $(everydayBrowserFlags).cssGridSupported),
        () => $(layoutSettings)['mechanism'] ?? ($(viewerModel)?.siteMeshReady && 'mesh'),
      ),
)
/** Whether the code for grids can't be loaded. Then anchors put everything in the same places. */
export const hasLostGrids = value($ => $(parts, 'meshLayout') === null && $(wantedMechanism) === 'mesh')
export const layoutMechanism = value($ => ($(hasLostGrids) ? 'anchors' : $(wantedMechanism)))

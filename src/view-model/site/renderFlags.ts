// The render flags: they switch features on and off for a published page, the editor's preview, or the editor's canvas.
import { value } from '../../model-runtime'
import { isOpen } from '../input/experiments'
import { input } from '../input/inputModel'
import { isPreview, queryValue } from './site'

interface RenderFlagValues {
  componentViewMode: 'preview' | 'editor'
  componentPreviewStates: Record<string, string>
  isComponentVisible: Record<string, boolean>
  ignoreComponentsCollapsedProperty: string[]
  ignoreComponentsHiddenProperty: string[]
  layoutMechanism: string | null
  extraSiteHeight: number
  siteScale: number
  [flag: string]: unknown
}

/** Whether the visitor's device is set to reduce motion. */
export const hasReducedMotion = value(
  $ => Boolean($(input('AccessibilityAspect'))?.prefersReducedMotion) && $(isOpen, 'bv_reducedMotion'),
)

/** The flags that apply. Those of the page or host win over those of the editor, which only count in preview. */
export const effectiveRenderFlags = value(
  $ => {
    const ofView = $(isPreview)
      ? {
          ...($(input('viewerModel')) as { renderFlags?: object } | undefined)?.renderFlags,
          ...$(input('renderFlagsOverridesAspect')),
        }
      : $(hasReducedMotion) && { isPlayingAllowed: false }
    return { ...$(input('RenderFlags')), ...ofView, ...$(input('renderFlags')) } as RenderFlagValues
  },
  $ => $(input('RenderFlags')) as unknown as RenderFlagValues,
)

/** Whether the editor runs applications while their owner edits the page. */
export const isLivePreview = value($ => $(isOpen, 'sv_livePreview') && queryValue($, 'dsOrigin') === 'ClassicEditor')
/** Whether the page is being edited in the editor. False while the editor shows the page as visitors see it. */
export const isInEditorsEditMode = value($ => {
  if (
    !$(input('isDS')) ||
    $(effectiveRenderFlags).componentViewMode === 'preview' ||
    queryValue($, 'isEditor') === 'false'
  ) {
    return false
  }
  return !$(isLivePreview)
})

export const editMode = value($ => ($(isPreview) ? $(effectiveRenderFlags).componentViewMode : 'site'))
export const isLoggedOutPreviewState = value($ =>
  Object.values($(effectiveRenderFlags).componentPreviewStates ?? {}).includes('loggedOut'),
)

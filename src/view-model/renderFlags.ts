// What may happen in this view: a published page, the editor's preview, or its canvas.
import { value } from '../model-runtime'
import { isOpen } from './experiments'
import { input } from './inputModel'
import { isPreview } from './site'

export interface RenderFlagValues {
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

const hasReducedMotion = value($ => Boolean($(input('AccessibilityAspect'))?.prefersReducedMotion) && $(isOpen, 'bv_reducedMotion'))

/** Flags of the page or host win over those of the editor, and in preview only the editor is asked. */
export const effectiveRenderFlags = value($ => {
  const ofView = $(isPreview)
    ? { ...($(input('viewerModel')) as { renderFlags?: object } | undefined)?.renderFlags, ...$(input('renderFlagsOverridesAspect')) }
    : $(hasReducedMotion) && { isPlayingAllowed: false }
  return { ...$(input('RenderFlags')), ...ofView, ...$(input('renderFlags')) } as RenderFlagValues
})

export const editMode = value($ => ($(isPreview) ? $(effectiveRenderFlags).componentViewMode : 'site'))
export const isLoggedOutPreviewState = value($ =>
  Object.values($(effectiveRenderFlags).componentPreviewStates ?? {}).includes('loggedOut'),
)

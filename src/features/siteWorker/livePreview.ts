// The editor's live preview: applications run while their owner edits the page, and start again when the editor wants it.
import { value } from '../../model-runtime'
import { input } from '../../view-model/input/inputModel'
import { effectiveRenderFlags, isInEditorsEditMode, isLivePreview } from '../../view-model/site/renderFlags'

const viewMode = value($ => $(effectiveRenderFlags).componentViewMode)
export const isLiveEditing = value($ => Boolean($(isLivePreview)) && $(viewMode) === 'editor')

const editor = input('platformDSCommunicationAspect')
/** Another record lets all code start once more. Outside the live preview there is none. */
export const liveRound = value($ => {
  if (!$(isLivePreview) || !['editor', 'preview'].includes($(viewMode) ?? '')) return undefined
  const { platformInitAndStartContextCounter, livePreviewAppsToRefresh, livePreviewControllersToRefresh } = $(editor)
  return [platformInitAndStartContextCounter, livePreviewAppsToRefresh, livePreviewControllersToRefresh]
})

/** While a page is edited, its code rests. The editor can hold it back longer. */
export const mayStart = value(
  $ => !$(isInEditorsEditMode) && !($(input('isDS')) && $(editor).platformInitAndStartContextCounter === 0),
)

// The layout hears when fonts have arrived: texts change their size then.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isPreview } from '../../view-model/site/site'
import * as model from './model'

export const fonts = feature({
  model,
  props: () => import('./props'),
  /** All that the editor may want to show. Published pages bring their families with the theme's own sheet. */
  wanted: ($): boolean => $(isPreview),
  late: () => import('./sheets'),
  init: instance =>
    void instance.$call('initFontLoadingApiRegistration', instance.$read(windowObject), instance.$read(isPreview)),
})

/** Browsers tell when fonts have arrived. Older ones and the editor's preview have to measure. */
export const fontRulers = feature({
  wanted($): boolean {
    const page = $(windowObject)?.document
    return page !== undefined && ($(isPreview) || !page.fonts?.addEventListener)
  },
  late: () => import('./rulers'),
})

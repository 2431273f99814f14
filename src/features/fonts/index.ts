// Lays the page out again when fonts have loaded, because texts change their size.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isPreview } from '../../view-model/site/site'
import * as model from './model'

export const fonts = feature({
  model,
  props: () => import('./props'),
  /** Only the editor's preview links all fonts. Published pages have theirs in the theme's style sheet. */
  wanted: ($): boolean => $(isPreview),
  late: () => import('./sheets'),
  init: instance =>
    void instance.$call('initFontLoadingApiRegistration', instance.$read(windowObject), instance.$read(isPreview)),
})

/**
 * Measures texts to notice loaded fonts. It is only needed in the editor's preview, and in browsers that don't report
 * loaded fonts.
 */
export const fontRulers = feature({
  wanted($): boolean {
    const page = $(windowObject)?.document
    return page !== undefined && ($(isPreview) || !page.fonts?.addEventListener)
  },
  late: () => import('./rulers'),
})

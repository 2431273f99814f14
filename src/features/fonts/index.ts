// Lays the page out again when fonts have loaded, because texts change their size.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { kept } from '../../view-model/input/inputModel'
import { isPreview } from '../../view-model/site/site'
import * as model from './model'

/** Several fonts often load together. After this many milliseconds without another one, we send one event for all. */
const FONT_BURST = 32
const tellOfFont = kept(site => {
  let waiting: ReturnType<typeof setTimeout> | undefined
  return (): void => {
    clearTimeout(waiting)
    waiting = setTimeout(() => site.$call('emitEvent', 'fontLoad'), FONT_BURST)
  }
})

export const fonts = feature({
  model,
  functions: {
    /** Returns whether it listens for loaded fonts. The editor's preview doesn't need it: it measures fonts itself. */
    initFontLoadingApiRegistration(window: Window | undefined, isPreview: boolean): boolean {
      if (!window?.document.fonts?.addEventListener || isPreview) return false
      window.document.fonts.addEventListener('loadingdone', this.$read(tellOfFont))
      return true
    },
    onFontLoad(family: string): void {
      this.markFontAsLoaded(family, true)
      this.$read(tellOfFont)()
    },
  },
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

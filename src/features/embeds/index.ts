// What the site's owner puts into his pages himself, and who outside of the viewer hears that the page has changed: those
// scripts, and a page that shows the site in a frame.
import { feature } from '../../view-model/feature'
import { windowObject } from '../../view-model/input/browser'
import { isOpen } from '../../view-model/input/experiments'
import { input, viewerModel } from '../../view-model/input/inputModel'

export interface ShownPage {
  pageId: string
  title?: string | undefined
  innerRoute?: string | undefined
  tpaInnerRoute?: string | undefined
}

export const embeds = feature({
  state: { shownPage: null as ShownPage | null },
  setters: { setShownPage: 'shownPage' },
  wanted: ($): boolean => {
    const window = $(input('afterFirstClientRender')) && $(windowObject)
    if (!window) return false
    return Boolean($(viewerModel)?.htmlEmbeds?.length) || $(isOpen, 'bv_tagManager') === true || window.parent !== window
  },
  late: () => import('./late'),
})

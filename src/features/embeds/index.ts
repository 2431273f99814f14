// What the site's owner puts into his pages himself, and who outside of the viewer hears that the page has changed:
// those scripts, and a page that shows the site in a frame.
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'

export interface ShownPage {
  pageId: string
  title?: string | undefined
  innerRoute?: string | undefined
  tpaInnerRoute?: string | undefined
}

export const embeds = feature({
  state: { shownPage: null as ShownPage | null },
  setters: { setShownPage: 'shownPage' },
  // Scripts of the page look for the API, the one that stores the visitor's consent among them.
  wanted: ($): boolean => $(input('afterFirstClientRender')),
  late: () => import('./late'),
})

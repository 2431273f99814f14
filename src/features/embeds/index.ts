// The owner's embedded markup and scripts. Also tells them, and a page that shows the site in a frame, when the page
// has changed.
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'

export interface ShownPage {
  pageId: string
  title?: string | undefined
  innerRoute?: string | undefined
  tpaInnerRoute?: string | undefined
}

/** The comments around the owner's markup in "head", "body start" or "body end". The server writes them. */
export const marker = (place: string, edge: 'start' | 'end'): string => `${place} html embeds ${edge}`

export const embeds = feature({
  state: { shownPage: null as ShownPage | null },
  setters: { setShownPage: 'shownPage' },
  // Scripts on the page need the API, for example the one that stores the visitor's consent.
  wanted: ($): boolean => $(input('afterFirstClientRender')),
  late: () => import('./late'),
})

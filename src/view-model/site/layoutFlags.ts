// What whoever works out anchors must know.
import { value } from '../../model-runtime'
import { isMobileView } from '../input/inputModel'
import { layoutSettings } from './layoutSettings'
import { isPreview } from './site'

/** What a layout run must know of the site's age and view. */
export const layoutFlags = value($ => ({
  headerPagesContainerLegacyGap: $(layoutSettings)['headerToPagesGap'],
  pagesContainerFooterLegacyGap: $(layoutSettings)['pagesToFooterGap'],
  useDesktopSectionsLayout: $(layoutSettings)['useDesktopSectionsLayout'],
  pushRows: $(layoutSettings)['mechanism'] === 'mesh',
  forceMobileStructure: $(isMobileView),
  applyGroupingAnchors: $(isMobileView) && !$(isPreview),
}))

const bottomOf = (fromComp: string, targetComponent: string) => [
  { distance: 0, locked: true, originalValue: 0, fromComp, targetComponent, type: 'BOTTOM_PARENT' },
]
/** A landing page has neither header nor footer to hold its pages. */
export const landingPageAnchors = {
  PAGES_CONTAINER: bottomOf('PAGES_CONTAINER', 'masterPage'),
  SITE_PAGES: bottomOf('SITE_PAGES', 'PAGES_CONTAINER'),
}

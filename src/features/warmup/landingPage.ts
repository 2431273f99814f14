// Changes of the layout for landing pages, which have no header and footer.
import type { Anchor, Anchors } from '../../layout/anchors/anchor'

const bottomOf = (fromComp: string, targetComponent: string): Anchor[] => [
  { distance: 0, locked: true, originalValue: 0, fromComp, targetComponent, type: 'BOTTOM_PARENT' },
]
export const landingPageAnchors: Anchors = {
  PAGES_CONTAINER: bottomOf('PAGES_CONTAINER', 'masterPage'),
  SITE_PAGES: bottomOf('SITE_PAGES', 'PAGES_CONTAINER'),
}

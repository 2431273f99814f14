// Places the header, the footer and the back-to-top button on sites with grids. If they are fixed in the window, a
// placeholder keeps their room in the page.
import { cloneElement, createElement, type VNode } from 'preact'
import type { ComponentLayout } from '../../page/records'

interface Site {
  siteWidth: number
  isCurrentPageLandingPage?: boolean
  /** Whether fixed components are drawn in separate layers ("pinned roots") outside the master page. */
  hasPinnedRoots?: boolean
  isInPinnedRoot?: boolean
}

export function placeStructuralChild(child: VNode<any>, layout: ComponentLayout = {}, site: Site): VNode[] {
  const { id } = child.props
  const isElsewhere = Boolean(site.hasPinnedRoots && !site.isInPinnedRoot)
  if (id === 'BACK_TO_TOP_BUTTON') {
    return isElsewhere ? [] : [cloneElement(child, { style: besideContent(layout, site.siteWidth) })]
  }
  if (!layout.fixedPosition) return [child]
  if (id !== 'SITE_HEADER' && id !== 'SITE_FOOTER') return isElsewhere ? [] : [child]
  if (site.isInPinnedRoot) return [child]
  // The layout corrects this height if the component isn't as high as designed.
  const style = { height: layout.height, display: site.isCurrentPageLandingPage ? 'none' : 'block' }
  const placeholder = createElement('div', { id: `${id}-placeholder`, key: `${id}-placeholder`, style } as object)
  return isElsewhere ? [placeholder] : [child, placeholder]
}

function besideContent({ width, height, docked }: ComponentLayout, siteWidth: number): object {
  const side = docked?.right ? 'right' : 'left'
  return {
    position: 'fixed',
    width,
    height,
    bottom: docked?.bottom?.px,
    [side]: `calc((100% - ${siteWidth}px) / 2)`,
    [side === 'right' ? 'marginRight' : 'marginLeft']: docked?.[side]?.px,
  }
}

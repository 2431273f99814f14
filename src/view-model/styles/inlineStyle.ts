// The inline style of each component's root element: its position and size, and whether it is hidden.
import { getStyle, type Style } from '../../layout/baseStyle'
import { type Read, value } from '../../model-runtime'
import type { ComponentLayout, StructureNode } from '../../page/records'
import { isOpen } from '../input/experiments'
import { isMobileView } from '../input/inputModel'
import { joined } from '../joints'
import { layoutMechanism } from '../site/layoutSettings'
import { customSignUpPageId } from '../site/members'
import { isDisplayedPage, isLandingPage } from '../site/pages'
import { isPreview, isResponsive, leavingPageId, siteWidth } from '../site/site'
import { childrenLayout, compLayout, compRootId } from '../structure/component'
import { isKeptOnLandingPages } from '../structure/pageNodes'
import { structure } from '../structure/structure'
import { layoutContext, quvAdsHeight } from './layoutContext'

const component = (name: string): string => `wysiwyg.viewer.components.${name}`

/**
 * The mobile preview in the editor is narrower than the window and is centred in it. So components that are fixed
 * to the window must move there too, except these.
 */
const notCentered = [component('QuickActionBar'), component('MenuContainer')]
function centeredInPreview(type: string, { fixedPosition, docked }: ComponentLayout, $: Read): Style {
  if (!fixedPosition || notCentered.includes(type)) return {}
  const center = `calc((100% - ${$(siteWidth)}px) / 2)`
  if (!docked) return { marginLeft: center }
  if (Boolean(docked.left) === Boolean(docked.right)) return {}
  return docked.right ? { right: center } : { left: center }
}

const galleryHeights = joined('galleryHeights')

type Rule = (id: string, $: Read) => Style
/** Additional style for some component types. */
const byType: Record<string, Rule> = {
  [component('SiteBackground')]: (_, $) => ({ top: $(quvAdsHeight), minHeight: `calc(100vh - ${$(quvAdsHeight)}px)` }),
  // A landing page has no header above it.
  [component('PagesContainer')]: (_, $): Style => ($(isLandingPage) ? { top: 0 } : {}),
  [component('MatrixGallery')]: (id, $): Style => {
    const height = $(galleryHeights, id)
    return height ? { height } : {}
  },
  [component('MediaContainer')]: (_, $): Style =>
    $(layoutMechanism) === 'mesh' ? {} : { position: 'relative', top: 'auto', left: 'auto' },
}

const pageTypes = ['Page', 'Document']
const isPage = (id: string, $: Read): boolean => pageTypes.includes($(structure, id)?.type ?? '')
const isSignUpPage = (id: string, $: Read): boolean => $(customSignUpPageId) === id

/**
 * The facts that the style of every component depends on, as one record: following a dozen values for each component
 * would take longer than computing the styles.
 */
const view = value(
  $ => ({
    isResponsive: $(isResponsive),
    mechanism: $(layoutMechanism),
    keepsTransform: !$(isOpen, 'bv_internalStyleForRotated'),
    isLandingPage: $(isLandingPage),
    hasPinnedRoots: $(isOpen, 'bv_pinnedRoot') === true,
    isMobileView: $(isMobileView),
    isNarrowPreview: $(isPreview) && $(isMobileView),
  }),
  {
    isResponsive: false,
    mechanism: 'anchors',
    keepsTransform: true,
    isLandingPage: false,
    hasPinnedRoots: false,
    isMobileView: false,
    isNarrowPreview: false,
  },
)

/**
 * The height of the master page until the layout has measured it: that of its content. Its own layout can't be used,
 * since it is always that of the desktop.
 */
function heightOfMasterPage($: Read): Style {
  const bottoms = Object.values($(childrenLayout, 'masterPage') ?? {}).flatMap(
    ({ y = 0, height = 0, fixedPosition }) => (fixedPosition ? [] : [y + height]),
  )
  return bottoms.length ? { height: Math.max(...bottoms) } : {}
}

const withoutLayer = ['SITE_HEADER', 'SITE_FOOTER', 'BACK_TO_TOP_BUTTON']
/** Whether a component that is fixed to the window is in a separate layer. Only pages with grids have such layers. */
function isInLayer(id: string, { docked }: ComponentLayout, $: Read): boolean {
  const { mechanism, hasPinnedRoots, isMobileView } = $(view)
  if (mechanism !== 'mesh' || !docked || withoutLayer.includes(id) || (isMobileView && id === 'QUICK_ACTION_BAR')) {
    return false
  }
  const parent = $(structure, id)?.parent ?? ''
  return hasPinnedRoots || parent === 'masterPage' || isPage(parent, $)
}

function placeOf(id: string, $: Read, node: StructureNode | undefined): Style {
  const { mechanism, keepsTransform, isNarrowPreview } = $(view)
  const layout = compLayout(id, $, node)
  const isInWindow = layout?.fixedPosition && !isInLayer(id, layout, $)
  const style = getStyle(layout, () => $(layoutContext), isInWindow ? 'anchors' : mechanism)
  if (!keepsTransform) delete style['transform']
  if (isNarrowPreview && layout) Object.assign(style, centeredInPreview(node?.componentType ?? '', layout, $))
  if (id === 'masterPage') {
    Object.assign(style, { position: 'static' }, mechanism === 'anchors' && heightOfMasterPage($))
  }
  return style
}

export function compStyle(id: string, $: Read, node: StructureNode | undefined): Style {
  const rootId = compRootId(id, $, node)
  if (rootId === id) return rootStyle(id, $, node)
  const { isResponsive, isLandingPage } = $(view)
  if (isResponsive) return {}
  const style = placeOf(id, $, node)
  const type = node?.componentType ?? ''
  const special = byType[type]
  if (special) Object.assign(style, special(id, $))
  if (isLandingPage && rootId === 'masterPage' && !isKeptOnLandingPages(type)) style['display'] = 'none'
  return style
}

function rootStyle(id: string, $: Read, node: StructureNode | undefined): Style {
  const isLeaving = $(leavingPageId) === id
  const isHidden = isPage(id, $) && !isDisplayedPage($, id) && !isSignUpPage(id, $) && !isLeaving
  const hidden: Style = isHidden ? { display: 'none' } : {}
  const { isResponsive } = $(view)
  return {
    ...(!isResponsive && placeOf(id, $, node)),
    ...((isLeaving || !isResponsive) && isPage(id, $) && { width: '100%' }),
    // The next page lies over it.
    ...(isLeaving && { position: 'absolute', top: 0 }),
    ...hidden,
  }
}

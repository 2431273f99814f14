// The inline style of each component's root: where it stands, how large it is, and whether it is hidden.
import { mapValues, value, type Read } from '../model-runtime'
import { getStyle, type Style } from '../layout/baseStyle'
import type { ComponentLayout } from '../page/records'
import { compLayout, compRootId } from './component'
import { isOpen } from './experiments'
import { isMobileView } from './inputModel'
import { hidesUntilLayout, layoutContext, layoutMechanism } from './layoutSettings'
import { customSignUpPageId } from './members'
import { isDisplayedPage, isLandingPage } from './pages'
import { quvAdsHeight } from './screen'
import { isPreview, isResponsive, siteWidth } from './site'
import { structure } from './structure'

const component = (name: string): string => `wysiwyg.viewer.components.${name}`

/** A phone in the editor's preview is narrower than the window. */
const notCentered = [component('QuickActionBar'), component('MenuContainer')]
function centeredInPreview(type: string, { fixedPosition, docked }: ComponentLayout, $: Read): Style {
  if (!fixedPosition || !$(isPreview) || !$(isMobileView) || notCentered.includes(type)) return {}
  const center = `calc((100% - ${$(siteWidth)}px) / 2)`
  if (!docked) return { marginLeft: center }
  if (Boolean(docked.left) === Boolean(docked.right)) return {}
  return docked.right ? { right: center } : { left: center }
}

const keptOnLandingPages = ['PageGroup', 'PagesContainer', 'QuickActionBar', 'BackToTopButton', 'SiteBackground'].map(component)

type Rule = (id: string, $: Read) => Style
/** What is special about a type. */
const byType: Record<string, Rule> = {
  [component('SiteBackground')]: (_, $) => ({ top: $(quvAdsHeight), minHeight: `calc(100vh - ${$(quvAdsHeight)}px)` }),
  // No header stands above a landing page.
  [component('PagesContainer')]: (_, $): Style => ($(isLandingPage) ? { top: 0 } : {}),
  [component('MediaContainer')]: (_, $): Style => ($(layoutMechanism) === 'mesh' ? {} : { position: 'relative', top: 'auto', left: 'auto' }),
}

const pageTypes = ['Page', 'Document']
const isPage: (id: string, $: Read) => boolean = (id, $) => pageTypes.includes($(structure, id)?.type ?? '')
const isSignUpPage: (id: string, $: Read) => boolean = (id, $) => $(customSignUpPageId) === id

const keepsTransform = value($ => !$(isOpen, 'bv_internalStyleForRotated'))

function placeOf(id: string, type: string, $: Read): Style {
  const layout = compLayout(id, $)
  const style = getStyle(layout, () => $(layoutContext), $(layoutMechanism))
  if (!$(keepsTransform)) delete style['transform']
  return { ...style, ...(layout && centeredInPreview(type, layout, $)), ...(id === 'masterPage' && { position: 'static' }) }
}

export const compStyle = mapValues(structure, ({ componentType: type }, id, $): Style => {
  const isRoot = compRootId(id, $) === id
  const isHiddenPage = isRoot && isPage(id, $) && !isDisplayedPage($, id) && !isSignUpPage(id, $)
  const hidden: Style = isHiddenPage ? { display: 'none' } : {}
  if ($(isResponsive)) return hidden
  if (isRoot) {
    return {
      ...placeOf(id, type, $),
      ...($(hidesUntilLayout) && !isSignUpPage(id, $) && { visibility: 'hidden' }),
      ...(isPage(id, $) && { width: '100%' }),
      ...hidden,
    }
  }
  const isOffLandingPage = $(isLandingPage) && compRootId(id, $) === 'masterPage' && !keptOnLandingPages.includes(type)
  return { ...placeOf(id, type, $), ...byType[type]?.(id, $), ...(isOffLandingPage && { display: 'none' }) }
})

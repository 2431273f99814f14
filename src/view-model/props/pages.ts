// Props about pages, links, menus and languages.
import { besideLabel, MOST_BESIDE_LINES } from '../../components/basic/siteButtonLayout'
import { originalIdOf } from '../../helpers/copyIds'
import { MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import { mapValues, type Read, value } from '../../model-runtime'
import { isMobileView, items, navigationInfos, rendererModel } from '../input/inputModel'
import { joined, partsWith } from '../joints'
import { resolvedSiteData } from '../site/addresses'
import { currentLanguage, translateAriaLabel } from '../site/languages'
import { isLandingPage, isPrimaryPageAllowed, pageBackground } from '../site/pages'
import { isResponsive, popupPageId, primaryPage, primaryPageId } from '../site/site'
import { compData, compLayout, compProp } from '../structure/component'
import { REFERENCE } from '../structure/componentTypes'
import { compTypes, structure } from '../structure/structure'
import { impliedLink, photoLink, renderedLink, rootNavigationInfo, textLinks } from './links'
import { menuItems } from './menus'
import { type ComponentProps, getter, handler, type SiteProps } from './rows'

export const pageProps = {
  'Component.currentUrlPageId': primaryPageId,
  currentPopupId: popupPageId,
  isCurrentPageLandingPage: isLandingPage,
  'Media.SiteBackground.data': value($ => ({
    background: $(pageBackground)?.['ref'],
    mediaSizing: $(pageBackground)?.['mediaSizing'] ?? '',
  })),

  'Navigation.navigateToRenderedLink': handler('navigateToRenderedLink'),
  'FeskSite.navigateTo': handler('navigateTo'),
  'FeskSite.parseNavInfo': handler('parseUrl'),
  'FeskSite.notFoundPage': value($ => $(rendererModel).customNotFoundPageId),
  'FeskSite.navigateToLanguage': handler('navigateToLanguage'),
  'FeskSite.getPrimaryRootNavigationInfo': getter(navigationInfos),
  // While the visitor may not see the page, for example before signing in, only dialogs and popups are shown.
  'FeskSite.shouldShowAllFeskSiteContainerChildren': isPrimaryPageAllowed,
  'popupPage.close': handler('closePopupPageIfOpen', null),
  'Link.renderInfo': resolvedSiteData,

  'Accessibility.getTranslatedAriaLabel': translateAriaLabel,
  'RendererModel.multilingual.currentLanguage': currentLanguage,
} satisfies SiteProps

/**
 * The type of the component that a reference shows: that of its first child, or else of the component that its id
 * names.
 */
const referredType = mapValues(compTypes, (_, id, $) => {
  const target = originalIdOf($(structure, id)?.components?.[0] || id)
  return $(structure, target)?.componentType ?? null
})
const childTypes = mapValues(compTypes, (_, id, $) =>
  Object.fromEntries(
    ($(structure, id)?.components ?? []).flatMap(child => {
      const type = $(compTypes, child)
      return type ? [[child, type === REFERENCE ? $(referredType, child) : type]] : []
    }),
  ),
)

const keptKeys = items('PageAspect/pageKeys')
/** A router's page is another component for each inner route. It keeps its key while the visitor leaves it. */
export const pageKey = (id: string, $: Read): string => {
  const page = $(primaryPage)
  if (page?.pageId !== id) return ($(keptKeys, id) as string | undefined) ?? id
  return page.innerRoute ? `${id}_${page.innerRoute}` : id
}

/**
 * How wide the label of a button may get before it needs another line. On phones that is nearly to the edge of the
 * window, or of the popup around it: beyond that, it would be cut off. Responsive sites decide how wide buttons are.
 * There, a label may be a little wider than its button, so that a few pixels never break a short one. Looks without a
 * frame say how long its line may be.
 */
function labelRoom(id: string, $: Read): number | string {
  const aside = besideLabel(compProp(id, $))
  if ($(isResponsive)) return `max(100% - ${aside}px, var(--line, 80px), min(100% + 6px - ${aside}px, 280px))`
  if (!$(isMobileView)) return 0
  let left = 0
  let room = MOBILE_WIDTH
  for (let at: string | undefined = id; at; at = $(structure, at)?.parent) {
    const { x = 0, width = 0 } = compLayout(at, $) ?? {}
    if ($(compTypes, at)?.endsWith('.PopupContainer')) {
      room = width
      break
    }
    left += x
  }
  return Math.max(compLayout(id, $)?.width ?? 0, room - left - Math.min(left, 20)) - Math.min(aside, MOST_BESIDE_LINES)
}

export const pageCompProps = {
  'FeskPageHOC.key': pageKey,
  'Component.rootNavigationInfo': rootNavigationInfo,
  'WRichText.Links': textLinks,
  'WPhoto.Link': photoLink,
  'SiteButton.link': renderedLink,
  'SiteButton.impliedLink': impliedLink,
  'SiteButton.labelRoom': labelRoom,
  'Menu.menuItems': menuItems,
  'Page.isPopupPage': (id, $) => Boolean(compData(id, $)?.['isPopup']),
  'Page.popupAlignment': joined('popupAlignment'),
  'Page.popupLook': (_, $) => partsWith($, 'popupLook')[0],
  'Media.Popup.data': joined('popupBackground'),
  'Media.backgroundVideo': joined('backgroundVideos'),
  'Page.pageComponentTypes': childTypes,
  'RefComponent.refCompChildType': referredType,
} satisfies ComponentProps

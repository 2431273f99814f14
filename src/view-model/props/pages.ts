// Pages, links, menus and languages.
import { mapValues, value } from '../../model-runtime'
import { callback, navigationInfos } from '../input/inputModel'
import { resolvedSiteData } from '../site/addresses'
import { currentLanguage, translateAriaLabel } from '../site/languages'
import { isLandingPage, isPrimaryPageAllowed, mainPageId, pageBackground } from '../site/pages'
import { popupPageId, primaryPage, primaryPageId } from '../site/site'
import { compData, compProp } from '../structure/component'
import { REFERENCE } from '../structure/componentTypes'
import { compTypes, structure } from '../structure/structure'
import { impliedLink, photoLink, renderedLink, rootNavigationInfo, textLinks } from './links'
import { menuItems } from './menus'
import { calls, getter, type ComponentProps, type SiteProps } from './rows'

/** Back to the page below, where the visitor left it. Whoever waits for the popup's answer gets none. */
const closePopup = callback(site => {
  const popupId = site.$read(popupPageId)
  if (!popupId) return
  const { anchorData, restoreScrollTo, ...below } = site.$read(primaryPage) ?? {}
  site.$call('navigateTo', site.$read(isPrimaryPageAllowed) ? below : { pageId: site.$read(mainPageId) })
  const answer = site.$model['PopupPageAspect']?.registeredCloseHandlers?.[popupId]
  if (!answer) return
  site.setCloseHandler(popupId, undefined)
  answer(null)
})

export const pageProps: SiteProps = {
  'Component.currentUrlPageId': primaryPageId,
  currentPopupId: popupPageId,
  isCurrentPageLandingPage: isLandingPage,
  'Media.SiteBackground.data': value($ => ({ background: $(pageBackground)?.['ref'], mediaSizing: $(pageBackground)?.['mediaSizing'] ?? '' })),

  'Navigation.navigateToRenderedLink': calls('navigateToRenderedLink'),
  'FeskSite.navigateTo': calls('navigateTo'),
  'FeskSite.parseNavInfo': calls('parseUrl'),
  'FeskSite.navigateToLanguage': calls('navigateToLanguage'),
  'FeskSite.getPrimaryRootNavigationInfo': getter(navigationInfos),
  // A page that the visitor may not see yet leaves only dialogs and popups on the screen.
  'FeskSite.shouldShowAllFeskSiteContainerChildren': isPrimaryPageAllowed,
  'popupPage.close': closePopup,
  'FeskPageGroup.registerNextPageTransition': calls('registerPageTransition'),
  'Link.renderInfo': resolvedSiteData,

  'Accessibility.getTranslatedAriaLabel': translateAriaLabel,
  'RendererModel.multilingual.currentLanguage': currentLanguage,
}

/** What a reference stands for: the component behind its first child, or the one that its own id names. */
const referredType = mapValues(compTypes, (_, id, $) => {
  const target = ($(structure, id)?.components?.[0] || id).split('_r_').at(-1)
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

const alignmentFields = ['alignmentType', 'horizontalAlignment', 'verticalAlignment', 'horizontalOffset', 'verticalOffset']
const popupAlignment = mapValues(compTypes, (_, id, $) => {
  if (!compData(id, $)?.['isPopup']) return null
  const [first] = $(structure, id)?.components ?? []
  const properties: Record<string, unknown> = first ? compProp(first, $) : {}
  return Object.fromEntries(alignmentFields.filter(field => properties[field] !== undefined).map(field => [field, properties[field]]))
})

export const pageCompProps: ComponentProps = {
  'Component.rootNavigationInfo': rootNavigationInfo,
  'WRichText.Links': textLinks,
  'WPhoto.Link': photoLink,
  'SiteButton.link': renderedLink,
  'SiteButton.impliedLink': impliedLink,
  'Menu.menuItems': menuItems,
  'Page.isPopupPage': (id, $) => Boolean(compData(id, $)?.['isPopup']),
  'Page.popupAlignment': popupAlignment,
  'Page.pageComponentTypes': childTypes,
  'RefComponent.refCompChildType': referredType,
}

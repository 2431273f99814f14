// Pages, links, menus and languages.
import { mapValues, value, type Collection } from '../../model-runtime'
import { navigationInfos } from '../input/inputModel'
import { latePart } from '../lateParts'
import { resolvedSiteData } from '../site/addresses'
import { currentLanguage, translateAriaLabel } from '../site/languages'
import { isLandingPage, isPrimaryPageAllowed, pageBackground } from '../site/pages'
import { popupPageId, primaryPageId } from '../site/site'
import { compData } from '../structure/component'
import { REFERENCE } from '../structure/componentTypes'
import { compTypes, structure } from '../structure/structure'
import { impliedLink, photoLink, renderedLink, rootNavigationInfo, textLinks } from './links'
import { menuItems } from './menus'
import { calls, getter, type ComponentProp, type ComponentProps, type SiteProps } from './rows'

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
  'popupPage.close': calls('closePopupPageIfOpen', null),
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

/** Pages that are no popups have none of this. */
const ofPopup = (pick: (popups: typeof import('../popups')) => Collection<unknown>): ComponentProp => (id, $) => {
  const popups = latePart($, 'popups')
  return popups && $(pick(popups), id)
}

export const pageCompProps: ComponentProps = {
  'Component.rootNavigationInfo': rootNavigationInfo,
  'WRichText.Links': textLinks,
  'WPhoto.Link': photoLink,
  'SiteButton.link': renderedLink,
  'SiteButton.impliedLink': impliedLink,
  'Menu.menuItems': menuItems,
  'Page.isPopupPage': (id, $) => Boolean(compData(id, $)?.['isPopup']),
  'Page.popupAlignment': ofPopup(popups => popups.popupAlignment),
  'Media.Popup.data': ofPopup(popups => popups.popupBackground),
  'Page.pageComponentTypes': childTypes,
  'RefComponent.refCompChildType': referredType,
}

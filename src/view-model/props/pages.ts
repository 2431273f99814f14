// Pages, addresses, links, menus, languages and members.
import { mapValues, value } from '../../model-runtime'
import { renderImageZoomLink, renderLink, type RenderedLink } from '../../warmupUtils/links'
import type { DataItem, NavigationInfo } from '../../page/records'
import { currentPageUrlWithPageInfo, resolvedSiteData, urlFormat } from '../addresses'
import { playbackConfigOf, playbackFormatOf, renderPartsOf } from '../backgroundMedia'
import { compData, compProp } from '../component'
import { isZoomOpened } from '../imageZoom'
import { callback, callbacks, currentUrl, input, navigationInfos } from '../inputModel'
import {
  currentLanguage, isMultilingual, originalLanguage, siteLanguages, textsOf, translateAriaLabel, visitorLanguage, visitorLanguageDirection,
} from '../languages'
import {
  currentSocialUrl, currentUrlFor, impliedLink, mainPageUrlFor, mainSocialUrl, photoLink, renderedLink, rootNavigationInfo, textLinks,
} from '../links'
import { isLoggedIn, memberDetails, memberDialog, memberName, memberSettings } from '../members'
import { menuItems, siteMenuWithRender } from '../menus'
import { shouldShowAllFeskSiteContainerChildren } from '../navigation'
import { currentUrlPageTitle, isLandingPage, isPrimaryPageAllowed, mainPageId, pageBackground, pageWrapperKeys } from '../pages'
import { currentRootIds, popupPageId, primaryPage, primaryPageId, queryValue } from '../site'
import { compTypes, structure } from '../structure'
import { always, calls, getter, nothing, type ComponentProps, type SiteProps } from './rows'

const siteMedia = value($ => $(pageBackground)?.['ref']?.mediaRef as DataItem | undefined)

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
  primaryPageId,
  currentUrlPageId: primaryPageId,
  'Component.currentUrlPageId': primaryPageId,
  'Component.currentUrlPageTitle': currentUrlPageTitle,
  currentPopupId: popupPageId,
  mainPageId,
  urlFormat,
  isCurrentPageLandingPage: isLandingPage,
  isZoomOpened,
  'Media.SiteBackground.data': value($ => ({ background: $(pageBackground)?.['ref'], mediaSizing: $(pageBackground)?.['mediaSizing'] ?? '' })),
  'Media.SiteBackground.renderParts': value($ => renderPartsOf($(siteMedia), 'SITE_BACKGROUND', $)),
  'Media.SiteBackground.playbackFormat': value($ => playbackFormatOf($(siteMedia))),
  'Media.SiteBackground.playbackConfig': value($ => playbackConfigOf($(siteMedia), $)),
  'Media.SiteBackground.playbackUrl': always(''),
  pageUrlWithHash: currentPageUrlWithPageInfo,
  'Location.origin': value($ => `${$(currentUrl).protocol}//${$(currentUrl).host}`),
  getRootIdsWhichShouldBeRendered: getter(currentRootIds),
  getExistingRootNavigationInfo: getter(primaryPage),
  getClientSpecMapEntry: callback((site, id: string) => site.$model.rendererModel.clientSpecMap?.[id]),

  navigateToPage: calls('navigateTo'),
  'Navigation.updateUrlIfNeeded': calls('navigateTo'),
  'Navigation.navigateToRenderedLink': calls('navigateToRenderedLink'),
  'FeskSite.navigateTo': calls('navigateTo'),
  'FeskSite.parseNavInfo': calls('parseUrl'),
  'FeskSite.navigateToLanguage': calls('navigateToLanguage'),
  'FeskSite.getPrimaryRootNavigationInfo': getter(navigationInfos),
  'FeskSite.shouldShowAllFeskSiteContainerChildren': shouldShowAllFeskSiteContainerChildren,
  'popup.open': calls('openPopup'),
  'popupPage.close': closePopup,
  scrollToAnchor: calls('scrollToAnchor'),
  'FeskPageGroup.registerNextPageTransition': nothing,
  'FeskPageHOC.hidePage': nothing,
  'Page.markVisitedPage': nothing,
  'Link.renderInfo': resolvedSiteData,
  'gallerySeoHOC.renderLink': callback((site, link: DataItem, info?: NavigationInfo): RenderedLink =>
    renderLink(link, site.$read(resolvedSiteData), info ?? site.$read(primaryPage)),
  ),
  'gallerySeoHOC.renderImageZoomLink': callback((site, info: NavigationInfo, image: { id: string; title?: string }, galleryId?: string, propertyQuery?: string, galleryCompId?: string) =>
    renderImageZoomLink(site.$read(resolvedSiteData), info, image, { galleryId, propertyQuery, galleryCompId }),
  ),

  'QuvUserDorvoTypes.userLanguage': visitorLanguage,
  'QuvUserDorvoTypes.userLanguageDirection': visitorLanguageDirection,
  'Accessibility.getTranslatedAriaLabel': translateAriaLabel,
  'Translations.getTranslationAllKeys': textsOf,
  'RendererModel.multilingual.isEnabled': isMultilingual,
  'RendererModel.multilingual.languages': siteLanguages,
  'RendererModel.multilingual.currentLanguage': currentLanguage,
  'RendererModel.multilingual.originalLanguage': originalLanguage,
  'RendererModel.multilingual.setCurrentLanguageCode': calls('navigateToLanguage'),

  'MemberLogin.isLoggedIn': isLoggedIn,
  'SiteMembersDorvoTypes.isLoggedIn': isLoggedIn,
  'SiteMembersDorvoTypes.memberDetails': memberDetails,
  'SiteMembersDorvoTypes.memberDetailsInPreview': memberDetails,
  'SiteMembersDorvoTypes.smSettings': memberSettings,
  'SiteMembersDorvoTypes.forgotPasswordToken': value($ => queryValue($, 'forgotPasswordToken')),
  'SiteMembersDorvoTypes.dialogToDisplay': memberDialog,
  'SiteMembersDorvoTypes.isSiteMembersDialogOpen': value($ => Boolean($(memberDialog))),
  'SiteMembersDorvoTypes.isSiteMembersDialogsOpenAllowed': value($ => $(input('SiteMembersAspect'))?.isSiteMembersDialogsOpenAllowed),
  'LoginButton.isReadyToShow': value($ => !$(isLoggedIn) || Boolean($(memberName))),
  'NonPageItemZoom.zoom': calls('setNonPageItemZoom'),
  'NonPageItemZoom.unzoom': calls('unsetNonPageItemZoom'),
  'NonPageItemZoom.currentItem': value($ => $(input('NonPageItemZoomAspect'))?.nonPageItemZoom),
  'AnchorChange.activeAnchorId': value($ => $(input('AnchorAspect'))?.activeAnchor?.activeAnchorComp?.id ?? null),
  'TPA.initialClientSpecMap': input('initialClientSpecMap'),
}

const REFERENCE = 'wysiwyg.viewer.components.RefComponent'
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
  'Link.renderedLink': renderedLink,
  'WRichText.Links': textLinks,
  'WPhoto.Link': photoLink,
  'SiteButton.link': renderedLink,
  'SiteButton.impliedLink': impliedLink,
  'VectorImage.link': renderedLink,
  getCurrentUrl: callbacks((site, id) => currentUrlFor(id, site.$read)),
  getMainPageUrl: callbacks((site, id) => mainPageUrlFor(id, site.$read)),
  'Social.CurrentPageSocialUrl': currentSocialUrl,
  'Social.MainPageSocialUrl': mainSocialUrl,
  'Menu.menuItems': menuItems,
  'Menu.siteMenuWithRender': siteMenuWithRender,
  'FeskPageHOC.key': (id, $) => $(pageWrapperKeys, id),
  'Page.isPopupPage': (id, $) => Boolean(compData(id, $)?.['isPopup']),
  'Page.popupAlignment': popupAlignment,
  'Page.pageComponentTypes': childTypes,
  'RefComponent.refCompChildType': referredType,
  'LoginButton.actionTitle': (id, $) => loginText(id, $(isLoggedIn) ? 'Login_Button_Sign_Out' : 'Login_Button_Sign_In', $),
  'LoginButton.memberTitle': (id, $) => ($(isLoggedIn) && $(memberName) ? `${loginText(id, 'Login_Button_Hello', $)} ${$(memberName)}` : ''),
}

const loginText = (id: string, key: string, $: Parameters<typeof compData>[1]): string =>
  $(textsOf)<Record<string, string>>('loginButtonTranslations', compData(id, $)?.['language'] ?? 'en', {})?.[key] ?? ''

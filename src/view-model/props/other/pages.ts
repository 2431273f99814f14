// Rare props about addresses, navigation and languages.
import { type RenderedLink, renderImageZoomLink, renderLink } from '../../../helpers/addresses/links'
import { withoutSecrets } from '../../../helpers/addresses/withoutSecrets'
import { type Read, value } from '../../../model-runtime'
import type { DataItem, NavigationInfo, UrlFormat } from '../../../page/records'
import { windowObject } from '../../input/browser'
import { callback, callbacks, currentUrl } from '../../input/inputModel'
import { fromPart } from '../../joints'
import { addressOptions, currentPageUrlWithPageInfo, resolvedSiteData, urlFormat, urlOf } from '../../site/addresses'
import {
  isMultilingual,
  originalLanguage,
  textsOf,
  visitorLanguage,
  visitorLanguageDirection,
} from '../../site/languages'
import { mainPageId } from '../../site/pages'
import { currentRootIds, primaryPage, primaryPageId } from '../../site/site'
import { compData } from '../../structure/component'
import { renderedLink } from '../links'
import { siteMenuWithRender } from '../menus'
import { type ComponentProps, getter, handler, nothing, off, type SiteProps, same } from '../rows'

const ownTitle = fromPart(part => part.pageTitle)
/** The title of the browser tab. On the first page it is the one that the server wrote. */
const tabTitle = value($ => $(ownTitle) ?? $(windowObject)?.document.title)

export const pageProps = {
  primaryPageId,
  currentUrlPageId: primaryPageId,
  'Component.currentUrlPageTitle': tabTitle,
  mainPageId,
  urlFormat,
  // Packages tell applications of it.
  pageUrlWithHash: value($ => withoutSecrets($(currentPageUrlWithPageInfo))),
  pageUrl: value($ => urlOf($(resolvedSiteData), $(primaryPage), { ...$(addressOptions), cleanQuery: true })),
  // Posts that share a page are a thing of the first blogs.
  isSinglePostPage: off,
  getUniquePageId: getter(value($ => $(primaryPageId))),
  'Location.origin': value($ => `${$(currentUrl).protocol}//${$(currentUrl).host}`),
  getRootIdsWhichShouldBeRendered: getter(currentRootIds),
  getExistingRootNavigationInfo: getter(primaryPage),

  ...same(handler('navigateTo'), 'navigateToPage Navigation.updateUrlIfNeeded'),
  'popup.open': handler('openPopup'),
  scrollToAnchor: handler('scrollToAnchor'),
  // Components don't need to report page changes, because navigation notices them itself.
  ...same(nothing, 'FeskPageHOC.hidePage FeskPageGroup.registerNextPageTransition'),
  'gallerySeoHOC.renderLink': callback(
    (site, link: DataItem, info?: NavigationInfo | null): RenderedLink =>
      renderLink(link, site.$read(resolvedSiteData), info ?? site.$read(primaryPage)),
  ),
  'gallerySeoHOC.renderImageZoomLink': callback(
    (
      site,
      info: NavigationInfo | null,
      image: { id: string; title?: string },
      galleryId?: string,
      propertyQuery?: string,
      galleryCompId?: string,
    ) =>
      renderImageZoomLink(site.$read(resolvedSiteData), info ?? site.$read(primaryPage)!, image, {
        galleryId,
        propertyQuery,
        galleryCompId,
      }),
  ),

  'QuvUserDorvoTypes.userLanguage': visitorLanguage,
  'QuvUserDorvoTypes.userLanguageDirection': visitorLanguageDirection,
  'Translations.getTranslationAllKeys': textsOf,
  'RendererModel.multilingual.isEnabled': isMultilingual,
  'RendererModel.multilingual.originalLanguage': originalLanguage,
  'ContactFormDorvoTypes.contactFormTranslations': value($ => ({
    contactForm: $(textsOf)('contactFormTranslations', $(visitorLanguage)),
    subscribeForm: $(textsOf)('subscribeFormTranslations', $(visitorLanguage)),
  })),
} satisfies SiteProps

const formatFor = (id: string, $: Read): UrlFormat => {
  const ofSite = $(urlFormat)
  return ofSite === 'hashBang' ? ofSite : ((compData(id, $)?.['urlFormat'] as UrlFormat | undefined) ?? ofSite)
}
/** Packages hand it on to social services. */
const pageUrl = (id: string, $: Read, page: NavigationInfo | undefined, cleanQuery: boolean): string =>
  withoutSecrets(
    urlOf($(resolvedSiteData), page && { ...page, format: formatFor(id, $) }, { ...$(addressOptions), cleanQuery }),
  )

const mainPage = value($ => ({ pageId: $(mainPageId) }) as NavigationInfo)
const mainPageUrl = (id: string, $: Read): string => pageUrl(id, $, $(mainPage), true)
/** Social services counted older sites under "http:" addresses, so those keep them. */
const forSocial = (id: string, $: Read, address: string): string =>
  compData(id, $)?.['isHttpsEnabled'] ? address : address.replace(/^https:/, 'http:')

export const pageCompProps = {
  'Link.renderedLink': renderedLink,
  'VectorImage.link': renderedLink,
  getCurrentUrl: callbacks((site, id) => pageUrl(id, site.$read, site.$read(primaryPage), false)),
  getMainPageUrl: callbacks((site, id) => mainPageUrl(id, site.$read)),
  'Social.CurrentPageSocialUrl': (id, $) => forSocial(id, $, pageUrl(id, $, $(primaryPage), true)),
  'Social.MainPageSocialUrl': (id, $) => forSocial(id, $, mainPageUrl(id, $)),
  'Menu.siteMenuWithRender': siteMenuWithRender,
} satisfies ComponentProps

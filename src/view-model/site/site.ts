// Basic facts about the site, the current view, and the current page and popup.
import { desktopWidth, isFacebookSite as isFacebook, MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import { type Read, value } from '../../model-runtime'
import type { NavigationInfo } from '../../page/records'
import { data } from '../data/data'
import { currentUrl, input, isMobileView, navigationInfos, rendererModel } from '../input/inputModel'

const siteInfo = value($ => $(rendererModel).siteInfo)
export const isResponsive = value($ => Boolean($(rendererModel).siteMetaData?.isResponsive))
/** Whether this code runs on the server. */
export const isInSSR = value($ => Boolean($(input('ssrModel/isInSSR'))))
/**
 * Whether the page is rendered on the server, or first rendered over the server's markup. Both must give the same
 * result.
 */
export const isServerLook = value($ => {
  const { isInSSR, isFirstRenderAfterSSR } = $(input('ssrModel')) ?? {}
  return Boolean(isInSSR || isFirstRenderAfterSSR)
})
/** Whether the page is drawn and laid out. Responsive sites leave the layout to the browser. */
export const isPageStanding = value($ =>
  $(isResponsive) ? Boolean($(input('afterFirstClientRender'))) : ($(input('LayoutAspect/layoutCounter')) ?? 0) > 0,
)
export const isPreview = value($ => Boolean($(rendererModel).previewMode))
export const isTemplate = value($ => $(siteInfo).documentType === 'Template')
export const isVidEziz = value($ => $(siteInfo).documentType === 'VidEziz')
export const isFacebookSite = value($ => isFacebook($(rendererModel)))

/** The item that describes the whole site. */
export const masterPageData = value($ => $(data.document_data, 'masterPage'))
/** Whether focused elements get a visible outline. The owner switches that on. */
export const isVisualFocusEnabled = value(
  $ => $(masterPageData)?.['accessibilitySettings']?.visualFocusDisabled === false,
)
export const characterSets = value($ => ($(masterPageData)?.['characterSets'] ?? []) as string[])
export const siteWidth = value($ =>
  $(isMobileView) ? MOBILE_WIDTH : desktopWidth($(rendererModel), $(masterPageData)),
)

export const primaryPage = value($ => $(navigationInfos)?.primaryPage)
export const popupPage = value($ => $(navigationInfos)?.popupPage)
export const primaryPageId = value($ => $(primaryPage)?.pageId)
export const popupPageId = value($ => $(popupPage)?.pageId || undefined)
/** The popup's navigation while one is open, else the page's. */
export const currentNavigationInfo = value($ => ($(popupPageId) ? $(popupPage) : $(primaryPage)))
/** The page of a navigation, without how the visitor got there, for another navigation to the same page. */
export const pageOnly = ({
  anchorData,
  fragment,
  restoreScrollTo,
  restoreFocusTo,
  leftAt,
  skipHistory,
  replaceHistory,
  ...page
}: NavigationInfo = {}): NavigationInfo => page

/** The pages that are shown now: the master page, the page, and the popup over it. */
export const currentRootIds = value($ =>
  ['masterPage', $(primaryPageId), $(popupPageId)].filter(id => id !== undefined),
)

/** The page that is being left. It stays visible until the next one is there. */
export const leavingPageId = value($ => $(input('NavigationBaseAspect'))?.dyingPrimaryPageInfo?.pageId)

/** Whether the visitor is still on the page that was loaded. */
export const isFirstPage = value($ => !$(input('ssrModel/isPageLeft')))

/** A query value of the page's address. */
export const queryValue = ($: Read, name: string): string | undefined => $(currentUrl)?.query?.[name]

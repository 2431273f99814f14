// Plain facts about the site, its visitor's view, and the page that is shown.
import { desktopWidth, isFacebookSite as isFacebook, MOBILE_WIDTH } from '../../helpers/look/siteWidth'
import { value, type Read } from '../../model-runtime'
import { data } from '../data/data'
import { currentUrl, input, isMobileView, navigationInfos, rendererModel } from '../input/inputModel'

const siteInfo = value($ => $(rendererModel).siteInfo)
export const isResponsive = value($ => Boolean($(rendererModel).siteMetaData?.isResponsive))
/** The page is being written, and no visitor looks at it yet. */
export const isInSSR = value($ => Boolean($(input('ssrModel/isInSSR'))))
/** The server writes the page, or the browser takes it over: both must show the same. */
export const isServerLook = value($ => {
  const { isInSSR, isFirstRenderAfterSSR } = $(input('ssrModel')) ?? {}
  return Boolean(isInSSR || isFirstRenderAfterSSR)
})
export const isPreview = value($ => Boolean($(rendererModel).previewMode))
export const isTemplate = value($ => $(siteInfo).documentType === 'Template')
export const isVidEziz = value($ => $(siteInfo).documentType === 'VidEziz')
export const isFacebookSite = value($ => isFacebook($(rendererModel)))

/** The item that describes the whole site. */
export const masterPageData = value($ => $(data.document_data, 'masterPage'))
/** Only where the owner wants it. */
export const isVisualFocusEnabled = value($ => $(masterPageData)?.['accessibilitySettings']?.visualFocusDisabled === false)
export const characterSets = value($ => ($(masterPageData)?.['characterSets'] ?? []) as string[])
export const siteWidth = value($ => ($(isMobileView) ? MOBILE_WIDTH : desktopWidth($(rendererModel), $(masterPageData))))

export const primaryPage = value($ => $(navigationInfos)?.primaryPage)
export const popupPage = value($ => $(navigationInfos)?.popupPage)
export const primaryPageId = value($ => $(primaryPage)?.pageId)
export const popupPageId = value($ => $(popupPage)?.pageId || undefined)
/** The popup's navigation while one is open, else the page's. */
export const currentNavigationInfo = value($ => ($(popupPageId) ? $(popupPage) : $(primaryPage)))

/** The pages that are shown now: the frame, the page, and the popup over it. */
export const currentRootIds = value($ => ['masterPage', $(primaryPageId), $(popupPageId)].filter(id => id !== undefined))

/** It stays in sight until the next one stands. */
export const leavingPageId = value($ => $(input('NavigationBaseAspect'))?.dyingPrimaryPageInfo?.pageId)

/** As the server wrote it: the visitor has gone to no other page yet. Reports count the pages that he clicked his way to. */
export const isFirstPage = value($ => ($(input('biAspect'))?.pageNumber ?? 1) === 1 && !$(input('ssrModel/isPageLeft')))

/** A query value of the page's address. */
export const queryValue = ($: Read, name: string): string | undefined => $(currentUrl)?.query?.[name]

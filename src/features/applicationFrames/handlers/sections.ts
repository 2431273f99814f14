// Applications have pages of their own on the site. They ask where those are, lead the visitor there, and tell how far he
// has gone in them, so that the page's address says it too.
import { given } from '../../../frames/protocol'
import type { PageItem, UrlOptions } from '../../../helpers/addresses/site'
import { getSiteUrl } from '../../../helpers/addresses/siteAddress'
import { withoutSecrets } from '../../../helpers/addresses/withoutSecrets'
import { isFilled, isRecord, own, parseJson } from '../../../helpers/records'
import type { Read } from '../../../model-runtime'
import type { ApplicationEntry, NavigationInfo } from '../../../page/records'
import { items, rendererModel, type ViewerSite } from '../../../view-model/input/inputModel'
import { addressOptions, resolvedSiteData, urlOf } from '../../../view-model/site/addresses'
import { applications } from '../../../view-model/site/applications'
import { allPageIds, isDisplayedPage, pageDataItemsById, primaryPageData } from '../../../view-model/site/pages'
import { popupPageId, primaryPageId } from '../../../view-model/site/site'
import { compRootId } from '../../../view-model/structure/component'
import { compIdsByType } from '../../../view-model/structure/structure'
import { type Frame, type FrameComponent, isSeen } from '../frame'
import { reportSectionFault, reportWay } from '../reports'
import { isSection, placeOf, sectionTypes } from '../sections'
import type { AppHandlers } from '.'
import { refusal } from './refusal'

/** The pages on which an application shows its own ones. */
const pagesOf = ($: Read, application: ApplicationEntry | undefined): PageItem[] =>
  application
    ? $(allPageIds)
        .flatMap(id => $(pageDataItemsById, id) ?? [])
        .filter(
          ({ type, tpaApplicationId }) =>
            type === 'Page' && Number(tpaApplicationId) === Number(application.applicationId),
        )
    : []

/**
 * Searches the entries by value instead of by key, so a name such as "constructor" finds nothing
 * and gives undefined.
 */
const applicationNamed = ($: Read, appDefinitionId: string): ApplicationEntry | undefined =>
  Object.values($(applications)).find(application => application.appDefinitionId === appDefinitionId)

/** Only a router knows the addresses of its pages. */
const isOfRouter = ($: Read, pageId: string): boolean =>
  Object.values($(rendererModel).routers?.configMap ?? {}).some(({ pages }) =>
    Object.values(pages ?? {}).includes(pageId),
  )

/**
 * The caller's options are spread last, so its cleanQuery wins over the one in the site's address
 * options.
 */
const addressOf = ($: Read, page: NavigationInfo, options: UrlOptions): { url: string } => ({
  url: urlOf($(resolvedSiteData), page, { ...$(addressOptions), ...options }),
})

const mounted = items('ComponentsRenderAspect/compRefs')
interface Section {
  id: string
  component: FrameComponent
}
/** The frame of an application's own page, if the visitor sees that page. Frames of others are alive too. */
function sectionOn($: Read, pageId: string): Section | undefined {
  if (!isDisplayedPage($, pageId)) return undefined
  // The section types are tried in their order, and the first component whose root is this page
  // wins. With none, id stays undefined, so the return below asks for both the id and its mounted
  // component.
  const id = sectionTypes.flatMap(type => $(compIdsByType, type) ?? []).find(id => compRootId(id, $) === pageId)
  const component = $(mounted, id) as FrameComponent | undefined
  return id && component ? { id, component } : undefined
}

/** What an application adds to the address for itself. */
const withParams = (params: Readonly<Record<string, unknown>> = {}): NavigationInfo =>
  isFilled(params) ? { queryParams: { appSectionParams: JSON.stringify(params) }, hasAppSectionParams: true } : {}

/**
 * Apart from info and isToTop, these fields go on to reportWay unchanged.
 */
interface Step {
  info: NavigationInfo
  /** Whose step it is, for the reports. */
  application: ApplicationEntry | undefined
  widgetId: string | undefined
  sectionId: string | undefined
  isToTop?: boolean
}
function go(site: ViewerSite, { info, isToTop = false, ...step }: Step): void {
  // A step within the open page keeps the visitor's scroll position unless isToTop is set. A step
  // to another page carries no such flag.
  const isHere = info.pageId === site.$read(primaryPageId)
  site.$call('navigateTo', { ...info, ...(isHere && !isToTop && { shouldDisableScrollToTop: true }) })
  reportWay(site, step)
}

/** The application on its own page has gone on by itself. */
function follow(site: ViewerSite, frame: Frame, info: NavigationInfo): void {
  // The component is told its new place before the navigation starts. As info is spread after the
  // transition, a caller that names its own transition would override 'none'.
  const { application, item, component, id } = frame
  component.keepAt?.(placeOf(info))
  go(site, {
    info: { transition: 'none', ...info },
    application,
    widgetId: item?.['widgetId'] as string | undefined,
    sectionId: id,
  })
}

/** What applications can ask for in place of a route. Some only concern galleries. */
const commands: Readonly<Record<string, (site: ViewerSite, frame: Frame, said: Record<string, unknown>) => void>> = {
  // A component that lacks one of these methods ignores the command, thanks to the optional calls.
  zoom: (_, { component }, said) => component.processImageZoom?.(said),
  itemClicked: (_, { component }, said) => component.processItemClicked?.(said),
  itemChanged: (_, { component }, said) => component.processItemChanged?.(said),
  componentReady: (_, { component }) => component.setComponentInIframeReady?.(),
  navigateToDynamicPage(site, _, { args }) {
    // Expects args as a list of a page record and perhaps an anchor. With args of another form,
    // page stays undefined and nothing happens.
    const [page, anchor] = Array.isArray(args) ? args : []
    if (!isRecord(page)) return
    const href = getSiteUrl(site.$read(resolvedSiteData), page)
    site.$call('navigateTo', { href, ...(anchor && { anchorData: String(anchor) }) })
  },
  navigateToAnchor(site, _, { args }) {
    const [pageId, anchorData] = (Array.isArray(args) ? args : []).map(String)
    if (!anchorData) return
    // An anchor on the open page needs just a scroll. For another page, the navigation has to
    // carry both the page and the anchor.
    if (pageId === site.$read(primaryPageId)) site.$call('scrollToAnchor', anchorData)
    else site.$call('navigateTo', { pageId: pageId!, anchorData })
  },
}

/**
 * The names match what navigateToSectionPage takes out of the result. The two 'any' fields are
 * later tested only for being truthy or falsy.
 */
const targetFields = {
  appDefinitionId: 'text',
  sectionId: 'text',
  state: 'text',
  queryParams: 'record',
  shouldRefreshIframe: 'any',
  noTransition: 'any',
  customizeTarget: 'record',
} as const

/**
 * One colour channel, with spaces allowed around it: a number from 0 to 255 or a percentage from
 * 0% to 100%. So "255" and "100%" match, while "256" and "101%" don't.
 */
const channel = String.raw`\s*(?:[01]?\d?\d|2[0-4]\d|25[0-5]|(?:\d?\d|100)%)\s*`
/**
 * Both ends are anchored, so no further style text can follow the bracket. Three channels must
 * each be followed by a comma: "rgba(1,2,3,0.5)" passes, and "rgba(1,2,3)" doesn't.
 */
const rgba = new RegExp(String.raw`^rgba\((?:${channel},){3}\s*(?:[01]|0?\.\d+|1\.0+)?\s*\)$`)

export const sections = {
  // The state is either JSON whose cmd names one of the commands, or a plain route such as "cups".
  // Commands are tried before the check for a section, so that widgets can use them too.
  appStateChanged({ site, frame, data: { state = '' } }) {
    const said = parseJson(state)
    const command = isRecord(said) ? own(commands, String(said['cmd'])) : undefined
    if (command) return command(site, frame, said as Record<string, unknown>)
    if (!isSection(site.$read, frame.id)) return
    // A frame in the open popup keeps the popup's page; for others the open main page counts.
    // Without a page id the field is left out.
    const pageId = frame.pageId === site.$read(popupPageId) ? frame.pageId : site.$read(primaryPageId)
    follow(site, frame, { ...(pageId && { pageId }), tpaInnerRoute: state })
  },
  replaceSectionState({ site, frame, data: { state = '', queryParams, ignorePageUriSeo } }) {
    // Stricter than appStateChanged: the frame must have a page and be seen, because the step
    // names the frame's own page and would otherwise pull the visitor back to it.
    if (!isSection(site.$read, frame.id) || !frame.pageId || !isSeen(site.$read, frame)) return
    follow(site, frame, {
      pageId: frame.pageId,
      tpaInnerRoute: state,
      replaceHistory: true,
      ...(ignorePageUriSeo && { ignorePageUriSeo }),
      ...withParams(queryParams),
    })
  },

  isAppSectionInstalled({ site: { $read }, frame, data: { appDefinitionId, sectionId } }) {
    // Without an appDefinitionId the question is about the asking application. An unknown one
    // gives no pages, and so false.
    const application = appDefinitionId ? applicationNamed($read, appDefinitionId) : frame.application
    return pagesOf($read, application).some(({ tpaPageId }) => tpaPageId === sectionId)
  },
  getSectionUrl({ site: { $read }, frame: { application }, data: { sectionIdentifier } }) {
    const pages = pagesOf($read, application)
    // An unknown or absent identifier falls back to the application's first page; it is refused
    // only if there are no pages.
    const page = pages.find(({ tpaPageId }) => tpaPageId === sectionIdentifier) ?? pages[0]
    if (!page) return refusal(`Page with app ${application?.appDefinitionName} was not found.`)
    // The page may be the one that is open, with all that its address says.
    return { url: withoutSecrets(addressOf($read, { pageId: page.id }, { cleanQuery: false }).url) }
  },
  getStateUrl({ site: { $read }, frame: { application }, data: { sectionId, state = '' } }) {
    const pages = pagesOf($read, application)
    // The asked page is kept apart from the fallback, because the state belongs to that page
    // alone. If the first page stands in for it, the address goes without the state.
    const asked = pages.find(({ tpaPageId }) => tpaPageId === sectionId)
    const page = asked ?? pages[0]
    if (!page) return refusal(`Page with app "${application?.appDefinitionName}" was not found.`)
    if (isOfRouter($read, page.id)) {
      return refusal("Can't retrieve url for a dynamic page. Please use the platform app API instead.")
    }
    return addressOf($read, { pageId: page.id, ...(asked && { tpaInnerRoute: state }) }, { cleanQuery: true })
  },

  // All checks come before the first change, so a refused request leaves the visitor and the frame
  // where they are. It is still reported, through fail.
  navigateToSectionPage({ site, frame, way, data }) {
    const { $read } = site
    // What remains in target is state, queryParams, shouldRefreshIframe and noTransition.
    const { appDefinitionId, sectionId, customizeTarget, ...target } = given(targetFields, data.sectionIdentifier)
    const application = appDefinitionId ? applicationNamed($read, appDefinitionId) : frame.application
    const fail = (message: string) => {
      reportSectionFault(site, application, sectionId)
      return refusal(message)
    }
    if (!application) {
      return fail(
        appDefinitionId
          ? `Application with appDefinitionId "${appDefinitionId}" was not found on the site.`
          : 'Component was not found.',
      )
    }
    const pages = pagesOf($read, application)
    if (!pages.length) return fail(`Page with app "${application.appDefinitionName}" was not found.`)
    // Unlike the address handlers, this one refuses an unknown sectionId instead of falling back
    // to the first page.
    const page = sectionId ? pages.find(({ tpaPageId }) => tpaPageId === sectionId) : pages[0]
    if (!page) return fail(`App page with sectionId "${sectionId}" was not found.`)
    if (isOfRouter($read, page.id))
      return fail("Can't navigate to a dynamic page. Please use the platform app API instead.")
    // The colour is passed on as the page's background override, so text that is more than one
    // rgba colour stops here.
    const background = customizeTarget?.['pageBackground']
    if (background && !rgba.test(String(background)))
      return fail(`Color should be rgba but "${background}" is not in rgba format.`)

    // An empty state in the target counts as none, and the state beside it in the data is taken.
    const state = target.state || data.state || ''
    // Undefined unless the page is already displayed. Then there is no frame to tell about the
    // place, and the report has no sectionId.
    const section = sectionOn($read, page.id)
    const { shouldRefreshIframe: refreshes = true } = target
    const widgets = Object.values(application.widgets ?? {})
    // Needed for the report alone. A named section picks the widget with that page id; otherwise
    // the first widget whose page isn't hidden is taken.
    const widget = widgets.find(({ appPage }) => appPage && (sectionId ? appPage.id === sectionId : !appPage.hidden))
    // Later spreads win, so fields in way override those built from the request.
    const info: NavigationInfo = {
      pageId: page.id,
      tpaInnerRoute: state,
      ...withParams(target.queryParams),
      ...(target.noTransition ? { transition: 'none' } : {}),
      ...(data.ignorePageUriSeo && { ignorePageUriSeo: true }),
      ...(background ? { pageBackgroundColorOverride: String(background) } : {}),
      ...way,
    }
    // If the application asked not to refresh its frame, the component must learn the place before
    // the navigation.
    if (!refreshes) section?.component.keepAt?.(placeOf(info))
    // With isToTop the step doesn't ask to keep the scroll position, even if the page is already
    // open.
    go(site, { info, application, widgetId: widget?.widgetId, sectionId: section?.id, isToTop: true })
    return undefined
  },

  setPageMetadata({ site, frame, data: { title, fullTitle, description } }) {
    // The frame must be a section on the open main page. Both refusals come before the first
    // change, so a refused request alters neither title nor tags.
    const page = site.$read(primaryPageData)
    if (!isSection(site.$read, frame.id))
      return refusal('Setting a page meta data is possible only to TPA Sections and MultiSections')
    if (!page || frame.pageId !== page.id)
      return refusal('Setting a page meta data is possible only to component that is located on the current page')
    // The server has written the tags of the first page without the application.
    if ([title, fullTitle, description].some(text => text !== undefined)) site.setSeoSsrData(null)
    if (title && title !== page.title) site.pushRuntimeEvent('document_data', page.id, { title })
    const source = 'TPA'
    if (fullTitle !== undefined && frame.application?.isQuvTPA)
      site.$call('setRunTimePageTitle', { value: fullTitle, source, forceOverride: true })
    // An empty description brings back the page's own descriptionSEO, or empty text if it has
    // none. An undefined one changes nothing.
    if (description !== undefined)
      site.$call('setRunTimePageDescription', { value: description || (page['descriptionSEO'] ?? ''), source })
    return undefined
  },
} satisfies Partial<AppHandlers>

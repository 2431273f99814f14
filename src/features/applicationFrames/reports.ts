// Reports of how applications load, and of those that don't answer.
import type { ApplicationEntry } from '../../page/records'
import { callbacks, type ViewerSite } from '../../view-model/input/inputModel'
import { errors, events, steps } from './definitions'
import { factsOf, isWorker } from './frame'

/**
 * Read anew for each report, since page and times move on. The time object comes last, so its
 * fields win over others of the same name, and `reportSilence` takes `totalLoadingTime` from it.
 * Without a current page, `pageId` is undefined.
 */
const pageFacts = ({ $call, $model }: ViewerSite) => ({
  pageId: $model.navigationInfos.primaryPage?.pageId,
  pageNo: $model.biAspect.pageNumber,
  ...$call('getBITimeObject'),
})

/** Applications of others are named in fields of their own. */
const namesOf = (application: ApplicationEntry | undefined, widgetId: string | undefined): object =>
  application?.isQuvTPA
    ? { widgetId, appDefinitionId: application.appDefinitionId }
    : { externalWidgetId: widgetId, externalAppDefinitionId: application?.appDefinitionId }

/**
 * Looks up the application and widget by the component's id, so callers give only what is special
 * to the step. `more` is spread last and can replace any of the common fields.
 */
export function reportStep(site: ViewerSite, id: string, step: keyof typeof steps, more: object = {}): void {
  const { application, item } = factsOf(id, site.$read)
  const names = namesOf(application, item?.['widgetId'] as string | undefined)
  site.$call('reportBI', steps[step], { compId: id, ssr: false, ...pageFacts(site), ...names, ...more })
}

/**
 * Goes out as an error, not a step, with field names of its own: the application is `app_id` here,
 * whether or not `isQuvTPA` is set.
 */
function reportSilence(site: ViewerSite, id: string): void {
  const { application, widget } = factsOf(id, site.$read)
  const { pageNo, totalLoadingTime } = pageFacts(site)
  const values = { endpoint: widget?.widgetUrl, app_id: application?.appDefinitionId, pageNo, totalLoadingTime }
  site.$call('reportBI', errors.APP_IS_NOT_RESPONSIVE, values)
}

/**
 * If the application isn't known, the report is still sent, with both fields undefined.
 */
function reportNewTry(site: ViewerSite, id: string): void {
  const { application } = factsOf(id, site.$read)
  const { appDefinitionId, appDefinitionName: appName } = application ?? {}
  site.$call('reportBI', events.RELOAD_TPA_CLICK, { appDefinitionId, appName })
}

/** An application wanted to lead the visitor to a page that isn't there. */
export const reportSectionFault = (
  site: ViewerSite,
  application: ApplicationEntry | undefined,
  sectionId: string | undefined,
): void => {
  const appDefinitionName = application?.appDefinitionName ?? ''
  // A section is named only along with its application. If that is unknown, both fields are empty
  // texts, even when a `sectionId` was given.
  const values = { appDefinitionName, sectionId: (application && sectionId) ?? '' }
  site.$call('reportBI', errors.SDK_NAVIGATION_TO_SECTION_ERROR, values)
}

interface Way {
  application: ApplicationEntry | undefined
  widgetId: string | undefined
  sectionId: string | undefined
}
/** The visitor has gone on in an application's own pages. */
export function reportWay(site: ViewerSite, { application, widgetId, sectionId }: Way): void {
  // The names come from what the caller passes, not from `factsOf`, and `compId` carries the
  // section's id.
  const names = namesOf(application, widgetId)
  site.$call('reportBI', events.APP_STATE_CHANGED, { compId: sectionId, ...pageFacts(site), ...names })
}

/** `startFrames` has noted how the frame has come to its address. */
function reportStart(site: ViewerSite, id: string, { hadGaps, hasWaited }: DOMStringMap = {}): void {
  // Notes in a DOMStringMap are texts, so any that isn't empty counts as true, even "false". A gap
  // is reported before the start of loading. A worker that has waited gives `lazyLoad: true` and
  // `widgetName: 'worker'`; without notes `lazyLoad` is false.
  if (hadGaps) reportStep(site, id, 'FAILED_TO_LOAD_IFRAME_FROM_SSR_CACHE')
  const facts = { lazyLoad: Boolean(hasWaited), ...(isWorker(id) && { widgetName: 'worker' }) }
  reportStep(site, id, 'APP_IFRAME_START_LOADING', facts)
}

/** What the component of a frame reports. */
const reports = {
  started: reportStart,
  alive: (site, id) => reportStep(site, id, 'APP_SDK_START_LOADING'),
  silent: reportSilence,
  triedAgain: reportNewTry,
} satisfies Record<string, (site: ViewerSite, id: string, noted?: DOMStringMap) => void>
/**
 * The component's id is bound beforehand, so a frame gives just the event and perhaps its notes,
 * which only 'started' uses. The keys of `reports` are the events allowed.
 */
export const reportFrame = callbacks((site, id, event: keyof typeof reports, noted?: DOMStringMap) =>
  reports[event](site, id, noted),
)

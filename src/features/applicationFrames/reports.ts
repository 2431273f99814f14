// Reports of how applications load, and of those that don't answer.
import type { ApplicationEntry } from '../../page/records'
import { callbacks, type ViewerSite } from '../../view-model/input/inputModel'
import { factsOf, isWorker } from './frame'

const common = {
  widget_id: 'widgetId',
  instance_id: 'compId',
  appId: 'appDefinitionId',
  loading_time: 'loadingTime',
  pid: 'pageId',
  pn: 'pageNo',
  iss: 'ssr',
  tts: 'totalLoadingTime',
  external_app_id: 'externalAppDefinitionId',
  external_widget_id: 'externalWidgetId',
}
/** The steps of a frame's loading. */
const steps = {
  APP_IFRAME_START_LOADING: {
    eventId: 642,
    src: 42,
    sampleRatio: 1,
    params: { ...common, widget_name: 'widgetName', lazy_load: 'lazyLoad' },
  },
  APP_SDK_START_LOADING: { eventId: 645, src: 42, params: common },
  APP_LOADED_PARTIALLY: { eventId: 644, src: 42, params: { ...common, stage: 'stage', stage_number: 'stageNum' } },
  APP_LOADED_SUCCESSFULLY: { eventId: 643, src: 42, sampleRatio: 1, params: common },
}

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

export function reportStep(site: ViewerSite, id: string, step: keyof typeof steps, more: object = {}): void {
  const { application, item } = factsOf(id, site.$read)
  const names = namesOf(application, item?.['widgetId'] as string | undefined)
  site.$call('reportBI', steps[step], { compId: id, ssr: false, ...pageFacts(site), ...names, ...more })
}

const APP_IS_NOT_RESPONSIVE = {
  errorName: 'APP_IS_NOT_RESPONSIVE',
  errorCode: 302,
  desc: 'monitoring apps that are down',
  severity: 'error',
  packageName: 'tpa',
  params: { p1: 'endpoint', p2: 'app_id', p3: 'pageNo', p4: 'totalLoadingTime' },
} as const
function reportSilence(site: ViewerSite, id: string): void {
  const { application, widget } = factsOf(id, site.$read)
  const { pageNo, totalLoadingTime } = pageFacts(site)
  const values = { endpoint: widget?.widgetUrl, app_id: application?.appDefinitionId, pageNo, totalLoadingTime }
  site.$call('reportBI', APP_IS_NOT_RESPONSIVE, values)
}

const RELOAD_TPA_CLICK = { eventId: 321, src: 42, params: { app_id: 'appDefinitionId', appName: 'appName' } }
function reportNewTry(site: ViewerSite, id: string): void {
  const { application } = factsOf(id, site.$read)
  const { appDefinitionId, appDefinitionName: appName } = application ?? {}
  site.$call('reportBI', RELOAD_TPA_CLICK, { appDefinitionId, appName })
}

const SDK_NAVIGATION_TO_SECTION_ERROR = {
  errorName: 'SDK_NAVIGATION_TO_SECTION_ERROR',
  errorCode: 192,
  desc: 'sdk - navigate to section failed',
  severity: 'error',
  packageName: 'tpa',
  params: { p1: 'appDefinitionName', p2: 'sectionId' },
} as const
/** An application wanted to lead the visitor to a page that isn't there. */
export const reportSectionFault = (
  site: ViewerSite,
  application: ApplicationEntry | undefined,
  sectionId: string | undefined,
): void => {
  const appDefinitionName = application?.appDefinitionName ?? ''
  const values = { appDefinitionName, sectionId: (application && sectionId) ?? '' }
  site.$call('reportBI', SDK_NAVIGATION_TO_SECTION_ERROR, values)
}

const { pn, pid, tts, loading_time, widget_id, instance_id, appId, external_app_id, external_widget_id } = common
const APP_STATE_CHANGED = {
  eventId: 646,
  src: 42,
  params: { widget_id, instance_id, appId, loading_time, pid, pn, tts, external_app_id, external_widget_id },
}
interface Way {
  application: ApplicationEntry | undefined
  widgetId: string | undefined
  sectionId: string | undefined
}
/** The visitor has gone on in an application's own pages. */
export function reportWay(site: ViewerSite, { application, widgetId, sectionId }: Way): void {
  const names = namesOf(application, widgetId)
  site.$call('reportBI', APP_STATE_CHANGED, { compId: sectionId, ...pageFacts(site), ...names })
}

/** What the component of a frame reports. */
const reports = {
  started: (site, id) => reportStep(site, id, 'APP_IFRAME_START_LOADING', isWorker(id) ? { widgetName: 'worker' } : {}),
  alive: (site, id) => reportStep(site, id, 'APP_SDK_START_LOADING'),
  silent: reportSilence,
  triedAgain: reportNewTry,
} satisfies Record<string, (site: ViewerSite, id: string) => void>
export const reportFrame = callbacks((site, id, event: keyof typeof reports) => reports[event](site, id))

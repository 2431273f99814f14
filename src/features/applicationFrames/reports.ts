// Reports of how applications load, and of those that don't answer.
import { callbacks, type ViewerSite } from '../../view-model/input/inputModel'
import { factsOf } from './frame'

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

export function reportStep(site: ViewerSite, id: string, step: keyof typeof steps, more: object = {}): void {
  const { application, item } = factsOf(id, site.$read)
  const [widgetId, appDefinitionId] = [item?.['widgetId'], application?.appDefinitionId]
  const names = application?.isQuvTPA
    ? { widgetId, appDefinitionId }
    : { externalWidgetId: widgetId, externalAppDefinitionId: appDefinitionId }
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

/** What the component of a frame reports. */
const reports = {
  started: (site, id) => reportStep(site, id, 'APP_IFRAME_START_LOADING'),
  alive: (site, id) => reportStep(site, id, 'APP_SDK_START_LOADING'),
  silent: reportSilence,
  triedAgain: reportNewTry,
} satisfies Record<string, (site: ViewerSite, id: string) => void>
export const reportFrame = callbacks((site, id, event: keyof typeof reports) => reports[event](site, id))

// The reports about how the frames of applications load.

/** The names in the reports, and those of the values. */
const reported = {
  widget_id: 'widgetId',
  widget_name: 'widgetName',
  instance_id: 'compId',
  appId: 'appDefinitionId',
  loading_time: 'loadingTime',
  stage: 'stage',
  stage_number: 'stageNum',
  pid: 'pageId',
  pn: 'pageNo',
  iss: 'ssr',
  tts: 'totalLoadingTime',
  external_app_id: 'externalAppDefinitionId',
  external_widget_id: 'externalWidgetId',
  lazy_load: 'lazyLoad',
}
type Value = (typeof reported)[keyof typeof reported]
const rare: readonly Value[] = ['widgetName', 'stage', 'stageNum', 'lazyLoad']

const event = (eventId: number, more: readonly Value[] = [], sampleRatio?: number) => ({
  eventId,
  src: 42,
  ...(sampleRatio !== undefined && { sampleRatio }),
  params: Object.fromEntries(
    Object.entries(reported).filter(([, value]) => !rare.includes(value) || more.includes(value)),
  ),
})
export const applicationEvents = {
  APP_IFRAME_START_LOADING: event(642, ['widgetName', 'lazyLoad'], 1),
  APP_LOADED_SUCCESSFULLY: event(643, [], 1),
  APP_LOADED_PARTIALLY: event(644, ['stage', 'stageNum']),
  APP_SDK_START_LOADING: event(645),
  FAILED_TO_LOAD_IFRAME_FROM_SSR_CACHE: event(425),
}

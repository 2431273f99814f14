// What reports about the frames of applications tell: the name of each value, by its name in the report.
export const frameFields = {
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
/** When a frame starts to load. */
export const frameStartFields = { ...frameFields, widget_name: 'widgetName', lazy_load: 'lazyLoad' }

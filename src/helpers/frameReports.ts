// What is reported when the frame of an application starts to load: the name of each value, by its name in the report.
export const frameStartFields = {
  widget_id: 'widgetId',
  widget_name: 'widgetName',
  instance_id: 'compId',
  appId: 'appDefinitionId',
  loading_time: 'loadingTime',
  pid: 'pageId',
  pn: 'pageNo',
  iss: 'ssr',
  tts: 'totalLoadingTime',
  external_app_id: 'externalAppDefinitionId',
  external_widget_id: 'externalWidgetId',
  lazy_load: 'lazyLoad',
}

// What is reported of applications. `params` says under which name each value is sent.
import { mapValues, pickBy } from 'es-toolkit'
import { frameStartFields } from '../../helpers/frameReports'
import type { BiEventDefinition } from '../reports/gate'

const names = { ...frameStartFields, stage: 'stage', stage_number: 'stageNum' }
const rare = ['widgetName', 'stage', 'stageNum', 'lazyLoad']
const step = (eventId: number, more: readonly string[] = [], sampleRatio?: number): BiEventDefinition => ({
  eventId,
  src: 42,
  ...(sampleRatio !== undefined && { sampleRatio }),
  params: pickBy(names, name => !rare.includes(name) || more.includes(name)) as Record<string, string>,
})
/** The steps of a frame's loading. */
export const steps = {
  APP_IFRAME_START_LOADING: step(642, ['widgetName', 'lazyLoad'], 1),
  APP_LOADED_SUCCESSFULLY: step(643, [], 1),
  APP_LOADED_PARTIALLY: step(644, ['stage', 'stageNum']),
  APP_SDK_START_LOADING: step(645),
  /** The server's markup, which is kept for all visitors, didn't have the whole address of the frame. */
  FAILED_TO_LOAD_IFRAME_FROM_SSR_CACHE: step(425),
}

const call = {
  visitor_id: 'visitorUuid',
  origin: 'origin',
  function_name: 'fnName',
  namespace: 'namespace',
  count: 'count',
}
export const events = {
  JS_SDK_FUNCTION_CALL: {
    eventId: 12,
    src: 11,
    adapter: 'sdk',
    sampleRatio: 1000,
    params: {
      ...call,
      ver: 'sdkVersion',
      app_id: 'appId',
      instance_id: 'instanceId',
      is_published: 'isPublished',
      param: 'param',
    },
  },
  /** Galleries are no installed applications. */
  GALLERY_FUNCTION_CALL: { eventId: 11, src: 11, adapter: 'sdk', params: { ...call, sdk_ver: 'sdkVersion' } },
  /** The visitor has gone on in an application's own pages. */
  APP_STATE_CHANGED: {
    eventId: 646,
    src: 42,
    params: pickBy(names, name => name !== 'ssr' && !rare.includes(name)) as Record<string, string>,
  },
  RELOAD_TPA_CLICK: { eventId: 321, src: 42, params: { app_id: 'appDefinitionId', appName: 'appName' } },
  APP_IS_ALIVE_ERROR: { eventId: 405, src: 42, params: ['app_id', 'errorMessage'] },
} satisfies Record<string, BiEventDefinition>

const faults = {
  SDK_SET_HEIGHT_ERROR: [190, 'sdk - set height with a big number', { p1: 'height' }],
  SDK_PUBSUB_PUBLISH_ERROR: [
    191,
    'sdk - pubSub: publish error. App not installed on site - cannot find appDefId',
    undefined,
  ],
  /** An application wanted to lead the visitor to a page that isn't there. */
  SDK_NAVIGATION_TO_SECTION_ERROR: [
    192,
    'sdk - navigate to section failed',
    { p1: 'appDefinitionName', p2: 'sectionId' },
  ],
  ECOM_MISSING_PAGES: [300, 'missing ecom pages', undefined],
  APP_IS_NOT_RESPONSIVE: [
    302,
    'monitoring apps that are down',
    { p1: 'endpoint', p2: 'app_id', p3: 'pageNo', p4: 'totalLoadingTime' },
  ],
} satisfies Record<string, readonly [errorCode: number, desc: string, params: Record<string, string> | undefined]>
export const errors = mapValues(
  faults,
  ([errorCode, desc, params], errorName): BiEventDefinition => ({
    errorName,
    errorCode,
    desc,
    severity: 'error',
    packageName: 'tpa',
    ...(params && { params }),
  }),
)

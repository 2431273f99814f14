// For tests: a site that is nothing but a few records, opened without a page.
import type { FetchFunction } from '../../host-model'
import type { FunctionLibrary } from '../../model-runtime'
import type { PageWindow } from '../../page/globals'
import type { NavigationInfos, PageDocument } from '../../page/records'
import { createBatching } from './batching'
import { init } from './init'
import { createQueryReader, flagsOf } from './pageAddress'
import { adjustRecords } from './records'

export const origin = 'https://pots.example'

function documentOf(id: string, data = {}, componentType = 'Text'): PageDocument {
  const structure = { id, componentType: 'Box', components: [{ id: `${id}-text`, componentType }] }
  return { structure, data: { document_data: data } }
}
const pageItem = (id: string) => ({ id, type: 'Page', pageUriSEO: id })
const site = { id: 'masterPage', type: 'Document', mainPage: '#home' }
const documents: Record<string, PageDocument> = {
  master: documentOf('masterPage', { masterPage: site, home: pageItem('home'), shop: pageItem('shop') }),
  home: documentOf('home'),
  shop: documentOf('shop'),
  gallery: documentOf('gallery', {}, 'wysiwyg.viewer.components.MatrixGallery'),
}

const events = {
  appDefinitionId: 'events',
  type: 'public',
  instance: 'signed',
  appFields: { platform: { routerServiceUrl: 'https://events.example' } },
}
const rendererModel = (previewMode: boolean) => ({
  previewMode,
  siteInfo: { documentType: 'UGC', siteId: 's' },
  siteMetaData: {},
  runningExperiments: {},
  clientSpecMap: { 1: events },
  pagesPlatformApplications: {},
  premiumFeatures: ['HasDomain'],
  urlFormatModel: { format: 'slash' },
  routers: { configMap: { r1: { prefix: 'events', appDefinitionId: 'events', pages: { event: 'event' } } } },
  pageList: {
    mainPageId: 'home',
    masterPageJsonFileName: 'master.json',
    pages: ['home', 'shop', 'gallery'].map(id => ({ pageId: id, pageUriSEO: id, pageJsonFileName: `${id}.json` })),
    topology: [{ baseUrl: `${origin}/stored/`, parts: '{filename}?v=3' }],
  },
})
const windowAt = (path: string, more: object) =>
  ({
    location: new URL(path, origin),
    document: { readyState: 'complete', cookie: 'XSRF-TOKEN=secret', referrer: '' },
    navigator: { userAgent: '', language: 'en' },
    history: { replaceState() {}, pushState() {} },
    screen: {},
    matchMedia: () => ({ matches: false }),
    setTimeout() {},
    clearTimeout() {},
    addEventListener() {},
    publicModel: { externalBaseUrl: origin, siteRevision: 7 },
    serviceTopology: { siteAssetsServerUrl: `${origin}/assets/pages`, scriptsLocationMap: {}, staticServerUrl: origin },
    // The editor's preview has no record of the published site.
    rendererModel: rendererModel('publicModel' in more),
    ...more,
  }) as unknown as PageWindow

/** A viewer that only remembers what the host does with it. */
function fakeViewer(onStart: (hostApi: FunctionLibrary) => void) {
  return {
    hasComponent: (type: string) => !type.includes('Gallery'),
    loadRegisteredCompClasses() {},
    createFeskInstance({ model, hostApi }: { model: Record<string, any>; hostApi: FunctionLibrary }) {
      const viewer: Record<string, unknown> = {
        $model: model,
        $runInBatch: (act: () => void) => act(),
        updateComponent: (id: string, node: unknown) => void (model['structure'][id] = node),
        replaceStructure: (structure: object) => void (model['structure'] = { ...structure, isNew: true }),
      }
      const ignore = () => {}
      hostApi['hostApi_setDataRequirementsState']!(true as never)
      onStart(hostApi)
      return new Proxy(viewer, { get: (_, name) => viewer[name as string] ?? ignore })
    },
  }
}

export interface Circumstances {
  /** May fail, or answer for an address. Everything else is answered as on a day when all is well. */
  answer?: (address: string, options?: RequestInit | null) => unknown
  /** The same for packages. */
  load?: (name: string) => unknown
  /** More on the page's window. */
  window?: object
}

export async function openSite(path: string, { answer, load, window: more = {} }: Circumstances = {}) {
  const window = windowAt(path, more)
  const asked: string[] = []
  const shown: NavigationInfos[] = []
  let hostApi: FunctionLibrary = {}
  const viewer = fakeViewer(operations => (hostApi = operations))

  const fetch: FetchFunction = async (address, options) => {
    asked.push(address)
    const [, name = ''] = /(?:pageId=|stored\/)(\w+)/.exec(address) ?? []
    return (await answer?.(address, options)) ?? structuredClone(documents[name])
  }
  const logger = { captureError: (error: unknown) => console.error(String(error)) }
  const query = createQueryReader(window.location.href)
  const page = await init({
    ...{ window, fetch, records: adjustRecords(window, query), flags: flagsOf(query) },
    logger: new Proxy(logger, { get: (_, name) => logger[name as 'captureError'] ?? (() => {}) }) as never,
    loader: {
      load: async name => (await load?.(name)) ?? (name === 'fesk-main' ? viewer : {}),
      loaded: () => undefined,
      addressOf: () => undefined,
    },
    ownPackages: new Set(),
    reportBeatEvent() {},
    batching: createBatching(task => void setTimeout(task)),
    // Short waits are over at once, time limits never come.
    wait: time => new Promise(resolve => void (time > 1000 || resolve())),
    openAddress: address => void asked.push(`left for ${address}`),
  })
  const call = (name: string, ...args: unknown[]) => hostApi[name]!(...(args as never[]))
  const navigate = (infos: NavigationInfos) => {
    const go = (next: NavigationInfos) => void shown.push((page.feskInstance.$model.navigationInfos = next))
    call('hostApi_setNextNavigationInfo', go, null, [], infos)
  }
  return { ...page, asked, shown, navigate, call }
}

// Opens a small site for tests, without a browser.
import type { FetchFunction } from '../../host-model'
import { getPackagesForComponent } from '../../host-model/viewer'
import type { FunctionLibrary } from '../../model-runtime'
import type { NavigationInfos, PageDocument } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { createBatching } from './batching'
import type { EditorModels } from './editing'
import { init } from './init'
import { createQueryReader, flagsOf } from './pageAddress'
import { adjustPage, adjustSite } from './records'
import { createViewerLibrary, type LibraryOptions, type ViewerOptions } from './viewerLibrary'

/**
 * The page address, the stored documents, the assets and the scripts all resolve against this one
 * origin, so tests can build the addresses they expect from it.
 */
export const origin = 'https://pots.example'

/**
 * Builds the smallest page: a box whose id is the page id, with one child. For `home` that gives
 * the box `home` around `home-text`. Only the child's type varies, which is how the music page
 * gets a component that the fake viewer lacks.
 */
function documentOf(id: string, data = {}, componentType = 'Text'): PageDocument {
  const structure = { id, componentType: 'Box', components: [{ id: `${id}-text`, componentType }] }
  return { structure, data: { document_data: data } }
}
const pageItem = (id: string) => ({ id, type: 'Page', pageUriSEO: id })
const site = { id: 'masterPage', type: 'Document', mainPage: '#home' }
/**
 * The keys are the names that `fetch` in `openSite` cuts out of an address, so a new page needs
 * its entry here under the same name as in the renderer model's page list.
 */
const documents: Record<string, PageDocument> = {
  master: documentOf('masterPage', { masterPage: site, home: pageItem('home'), shop: pageItem('shop') }),
  home: documentOf('home'),
  shop: documentOf('shop'),
  music: documentOf('music', {}, 'wysiwyg.viewer.components.AudioPlayer'),
}

const events = {
  appDefinitionId: 'events',
  type: 'public',
  instance: 'signed',
  appFields: { platform: { routerServiceUrl: 'https://events.example' } },
}
/** The members' area, as the hosting service lists it. */
export const members = {
  appDefinitionId: '9d1e6b3a-f25c-4a07-b8e4-3c6d0f92a1b7',
  type: 'public',
  instance: 'signed',
  appFields: { platform: { routerServiceUrl: '/_api/members' } },
}
/**
 * Each call builds a new model, but `events` and `members` are shared by all sites that tests
 * open, so changes to them would carry over.
 */
const rendererModel = (previewMode: boolean) => ({
  previewMode,
  siteInfo: { documentType: 'UGC', siteId: 's' },
  siteMetaData: {},
  runningExperiments: {},
  clientSpecMap: { 1: events, 2: { type: 'sitemembers', smtoken: 'ann' }, 3: members },
  pagesPlatformApplications: {},
  premiumFeatures: ['HasDomain'],
  urlFormatModel: { format: 'slash' },
  routers: { configMap: { r1: { prefix: 'events', appDefinitionId: 'events', pages: { event: 'event' } } } },
  pageList: {
    mainPageId: 'home',
    masterPageJsonFileName: 'master.json',
    pages: ['home', 'shop', 'music'].map(id => ({ pageId: id, pageUriSEO: id, pageJsonFileName: `${id}.json` })),
    topology: [{ baseUrl: `${origin}/stored/`, parts: '{filename}?v=3' }],
  },
})
/**
 * `more` is spread last and so replaces whole properties, without merging. A `publicModel` key in
 * it, whatever its value, also turns on preview mode.
 */
const windowAt = (path: string, more: object) =>
  ({
    location: new URL(path, origin),
    document: {
      getElementById: () => null,
      querySelector: () => null,
      documentElement: {},
      readyState: 'complete',
      cookie: 'XSRF-TOKEN=secret',
      referrer: '',
    },
    navigator: { userAgent: '', language: 'en' },
    history: { replaceState() {}, pushState() {} },
    screen: {},
    matchMedia: () => ({ matches: false }),
    // Delays are not kept: up to 1000 ms the task runs in the next free timer turn, and above that
    // it never runs. No handle is returned and `clearTimeout` does nothing, so a short timer can't
    // be cancelled.
    setTimeout: (act: () => void, time: number) => void (time > 1000 || setTimeout(act)),
    clearTimeout() {},
    addEventListener() {},
    removeEventListener() {},
    publicModel: { externalBaseUrl: origin, siteRevision: 7 },
    serviceTopology: { siteAssetsServerUrl: `${origin}/assets/pages`, scriptsLocationMap: {}, staticServerUrl: origin },
    // The editor's preview has no record of a published site.
    rendererModel: rendererModel('publicModel' in more),
    ...more,
  }) as unknown as Window

/** A viewer that only records what the host does. Like the real one, it waits for its page. */
function fakeViewer(given: string[][], onStart: (hostApi: FunctionLibrary) => void) {
  const buildViewer = ({ model, hostApi }: ViewerOptions) => {
    // This is the model itself, not a copy. What is written here shows in `$model`, and the
    // navigation infos that a test sets on `$model` are read here.
    const state = model as { structure: Record<string, unknown>; navigationInfos: NavigationInfos }
    const call = (name: string, argument: unknown) => hostApi[name]!(argument as never)
    // Tells the host whether the structure already holds the primary page. It has to run after
    // every change to the structure or the navigation that should let the host go on.
    const tellRequirements = () =>
      call(
        'hostApi_setDataRequirementsState',
        Boolean(state.structure[state.navigationInfos.primaryPage?.pageId ?? '']),
      )
    const viewer: Record<string, unknown> = {
      $model: model,
      // Reports only after the act, so that a page added within the batch already counts.
      $runInBatch(act: () => void) {
        act()
        tellRequirements()
      },
      updateComponent: (id: string, node: unknown) => void (state.structure[id] = node),
      replaceStructure: (structure: object) => void (state.structure = { ...structure, isNew: true }),
    }
    call('hostApi_setFeskInstanceNavigateCallback', (infos: NavigationInfos) => {
      state.navigationInfos = infos
      tellRequirements()
    })
    tellRequirements()
    onStart(hostApi)
    const ignore = () => {}
    // Any member that isn't defined above reads as a function that does nothing. That includes
    // `then`, so awaiting the instance itself would never settle; hand it on inside an object, as
    // `openSite` does.
    return new Proxy(viewer, { get: (_, name) => viewer[name as string] ?? ignore }) as unknown as FeskInstance
  }
  return {
    hasComponent: (type: string) => !type.includes('Audio'),
    packages: {},
    hasSkins: () => true,
    getPackagesForComponent,
    bringsProps: () => false,
    comesLater: (name: string) => name === 'verticalAnchorsMenu',
    createLibrary: (options: LibraryOptions) => createViewerLibrary(options, buildViewer),
    loadRegisteredCompClasses: (_: unknown, packages: object) => void given.push(Object.keys(packages)),
  }
}

export interface Circumstances {
  /** Can throw, or answer a request. Requests without an answer get the normal one. */
  answer?: (address: string, options?: RequestInit | null) => unknown
  /** The same for packages. */
  load?: (name: string) => unknown
  /** Additional properties of the page's window. */
  window?: object
  /** Loads page documents inside the editor. */
  fetchPage?: EditorModels['fetchPage']
  /** Whether all time limits pass at once. */
  isLate?: boolean
}

/**
 * Runs the real `init` against the fake window, network, loader and viewer. `asked`, `shown` and
 * `given` are live arrays that keep growing after the return, so a test can compare them before
 * and after a step.
 */
export async function openSite(path: string, circumstances: Circumstances = {}) {
  const { answer, load, window: more = {}, fetchPage, isLate = false } = circumstances
  const window = windowAt(path, more)
  const asked: string[] = []
  const shown: NavigationInfos[] = []
  let hostApi: FunctionLibrary = {}
  /** The names of the packages that the viewer got, for each call. */
  const given: string[][] = []
  const viewer = fakeViewer(given, operations => (hostApi = operations))

  // The address is noted before the answer is sought, so requests that fail are recorded too.
  const fetch: FetchFunction = async (address, options) => {
    asked.push(address)
    const [, name = ''] = /(?:pageId=|stored\/)(\w+)/.exec(address) ?? []
    // The clone keeps one site's changes to a document out of the next test.
    return (await answer?.(address, options)) ?? structuredClone(documents[name])
  }
  const logger = { captureError: (error: unknown) => console.error(String(error)) }
  const query = createQueryReader(window.location)
  adjustPage(window, query)
  const page = await init({
    ...{ window, fetch, records: adjustSite(window, query, window.rendererModel), flags: flagsOf(query) },
    logger: new Proxy(logger, { get: (_, name) => logger[name as 'captureError'] ?? (() => {}) }) as never,
    loader: {
      // The test's own `load` goes first and can replace even the viewer. Null or undefined from
      // it leads to the normal package, which is an empty object for all but two names.
      load: async name =>
        (await load?.(name)) ??
        (name === 'fesk-main' ? viewer : name === 'errorPages' ? import('../../host-model/viewer/errorPages') : {}),
      loaded: () => undefined,
      addressOf: () => undefined,
    },
    reportBeatEvent() {},
    ...(fetchPage && { editor: { fetchPage, createDocumentServices: async () => {} } }),
    batching: createBatching(task => void setTimeout(task)),
    // A wait above 1000 ms stays pending forever, so time limits never pass by themselves. With
    // `isLate` every wait ends almost at once. The window's own `setTimeout` isn't affected by
    // `isLate`.
    wait: time => new Promise(resolve => void ((time > 1000 && !isLate) || setTimeout(resolve))),
    // Departures go into the same list as requests, which shows their order, and the wording tells
    // redirects from other departures.
    openAddress: (address, isRedirect) => void asked.push(`${isRedirect ? 'led on to' : 'left for'} ${address}`),
  })
  // Looks up `hostApi` at each call, because it is an empty object until the viewer has been
  // built.
  const call = (name: string, ...args: unknown[]) => hostApi[name]!(...(args as never[]))
  // Hands the host a callback instead of changing the page directly. The model and `shown` change
  // only when the host calls `go`, with the infos that it passes on.
  const navigate = (infos: NavigationInfos) => {
    const go = (next: NavigationInfos) => void shown.push((page.feskInstance.$model.navigationInfos = next))
    call('hostApi_setNextNavigationInfo', go, null, [], infos)
  }
  return { ...page, asked, shown, given, navigate, call }
}

// The whole start-up: from the records that the server wrote into the page to a page that answers.
import { BEATS, createViewerLogger, initBeatEvents, type ViewerLogger } from '../../analytics'
import { toUrl } from '../../coreUtils/address'
import { createExperiments } from '../../coreUtils/experiments'
import type { FetchFunction } from '../../host-model'
import type { PageWindow } from '../../page/globals'
import { createBatching, createTaskQueue } from './batching'
import { init, type Done } from './init'
import { createModuleLoader } from './modules'
import { ownPackages } from './packages'
import { createQueryReader, flagsOf } from './pageAddress'
import { adjustRecords } from './records'
import { addResourceHints } from './resourceHints'

/** Whether the page is there. When it is not, the reason is reported and the visitor is told. */
export async function start(window: PageWindow & { APP_LOADED?: boolean }): Promise<boolean> {
  const query = createQueryReader(window.location.href)
  // Code that site owners embed reads the address with it.
  Object.assign(window, { queryUtil: query })
  const flags = flagsOf(query)
  const logger = createViewerLogger(flags)
  try {
    logger.appLoadingPhaseStart('mainr_loading')
    const records = adjustRecords(window, query)
    const experiments = createExperiments(window)
    const loader = createModuleLoader(window, ownPackages, {
      experiment: async () => experiments,
      // Widgets from outside are written for another component library, and ask for it by name.
      react: () => import('preact/compat'),
      'react-dom': () => import('preact/compat'),
    })
    const reportBeatEvent = initBeatEvents(window, { experiments, isBot: window.rendererModel.seo })
    reportBeatEvent(BEATS.MAIN_R_LOADED.beatNumber, BEATS.MAIN_R_LOADED.eventName)
    logger.appLoadingPhaseFinish('mainr_loading')

    const editor = flags.isDS && !window.publicModel ? await (await import('./editing')).openEditor(window, loader, logger, experiments) : undefined
    const done = init({
      window, records, flags, loader, logger, reportBeatEvent, editor,
      fetch: createFetch(window),
      wait: time => new Promise(resolve => window.setTimeout(resolve, time)),
      openAddress: address => openAddress(window, address),
      ownPackages: new Set(Object.keys(ownPackages)),
      batching: createBatching(createTaskQueue()),
    })
    addResourceHints(window, window.rendererModel)
    const page = await done
    if (!(await render(window, page, logger))) return false
    await editor?.createDocumentServices(page.feskInstance)
    page.host.setViewerLoaded(true)
    logger.appLoaded()
    window.APP_LOADED = true
    return true
  } catch (error) {
    logger.captureError(error, { tags: { siteLoaded: false } })
    tellVisitor(window)
    return false
  }
}

async function render(window: PageWindow, { host, viewer, feskInstance, isHydrating }: Done, logger: ViewerLogger): Promise<boolean> {
  const isRendered = await viewer.renderClientSide(feskInstance, { container: containerOf(window), isHydrating, logger })
  if (!isRendered) tellVisitor(window)
  host.setRenderPhase(isHydrating ? 'hydrate' : 'render')
  feskInstance.setReadyToFlushWindowMessages(true)
  return isRendered
}

function containerOf({ document }: Window): HTMLElement {
  const known = document.getElementById('SITE_CONTAINER')
  if (known) return known
  const container = Object.assign(document.createElement('div'), { id: 'SITE_CONTAINER' })
  document.body.append(container)
  return container
}

/** Nobody shall sit before an empty window. */
function tellVisitor(window: Window): void {
  const container = containerOf(window)
  if (container.childElementCount) return
  const message = Object.assign(window.document.createElement('p'), { textContent: 'This page didn’t load. ' })
  message.style.cssText = 'margin: 20vh 10vw; font: 18px/1.5 sans-serif; text-align: center'
  const link = Object.assign(window.document.createElement('a'), { href: window.location.href, textContent: 'Try again' })
  link.style.textDecoration = 'underline'
  message.append(link)
  container.append(message)
}

const createFetch = (window: Window): FetchFunction => async (address, options, type = 'json') => {
  const response = await window.fetch(address, options ?? undefined)
  if (!response.ok && !options?.allowErrors) throw response
  return response[type]()
}

/** Routers of applications may send visitors anywhere, but only to pages. */
function openAddress(window: Window, address: string): void {
  const url = toUrl(address.startsWith('//') ? window.location.protocol + address : address)
  if (url && ['http:', 'https:'].includes(url.protocol)) window.location.assign(url.href)
}

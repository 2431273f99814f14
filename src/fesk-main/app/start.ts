// The whole start: from the records that the server wrote into the page to a page that reacts to the visitor.
import { BEATS, createViewerLogger, initBeatEvents, type ViewerLogger } from '../../features/reports/host'
import { nextTask } from '../../frames/nextTask'
import { isFilled } from '../../helpers/records'
import { createExperiments } from '../../helpers/visitor/experiments'
import { evenOffline } from '../../helpers/visitor/patience'
import { measured, twice } from '../../host-model'
import { createBatching } from './batching'
import { browserServices, containerOf } from './browser'
import { type Done, init } from './init'
import { createModuleLoader } from './modules'
import { createOwnPackages } from './packages'
import { createQueryReader, flagsOf, isForDevelopers } from './pageAddress'
import { adjustPage, adjustSite } from './records'
import { addResourceHints } from './resourceHints'
import { returnToScroll } from './scrollPlace'

/** Starts the page and says whether that worked. If not, the reason is reported, and the visitor can try again. */
export async function start(window: Window): Promise<boolean> {
  const query = createQueryReader(window.location)
  // Code that site owners embed reads the address with this object.
  Object.assign(window, { queryUtil: query })
  const flags = flagsOf(query)
  const logger = createViewerLogger(flags, window)
  try {
    logger.appLoadingPhaseStart('mainr_loading')
    adjustPage(window, query)
    const experiments = createExperiments(window)
    const reportBeatEvent = initBeatEvents(window, { experiments, isBot: window.rendererModel.seo })
    const { beatNumber, eventName } = BEATS.MAIN_R_LOADED
    reportBeatEvent(beatNumber, eventName)
    logger.appLoadingPhaseFinish('mainr_loading')
    // The browser may draw the page, or answer the visitor, between the steps.
    await nextTask()

    const loader = createModuleLoader(window, createOwnPackages(logger), { experiments, logger })
    const isInEditor = flags.isDS && !window.publicModel
    const editing = isInEditor ? await import('./editing') : undefined
    const editor = await editing?.openEditor(window, loader, logger, experiments)
    const records = adjustSite(window, query, editor?.rendererModel ?? window.rendererModel)
    const developers = isForDevelopers(window.location) && (await import('./developers').catch(logger.captureError))
    const watcher = developers ? await developers.letThemIn(window, query, records) : undefined
    optional(logger, () => addResourceHints(window, records.rendererModel))
    const services = browserServices(window)
    const adoption = window.isStreaming ? loadAdoption(window, services, logger) : undefined
    await nextTask()
    // These steps are measured only in the editor.
    const interactions = isInEditor ? logger : { interactionStarted() {}, interactionEnded() {} }
    const page = await measured(interactions, 'mainr-init', () =>
      init({
        ...services,
        ...{ window, records, flags, loader, logger, reportBeatEvent, editor, watcher },
        batching: createBatching(task => void nextTask().then(task)),
      }),
    )

    // What the page would like to have soon can be asked for now.
    window.dispatchEvent(new Event('quvCodeLoaded'))
    if (page.isHydrating) {
      // What fails here is worked out when it is needed.
      await page.viewer
        .prepareAdoption(page.feskInstance)
        .catch(error => logger.captureError(error, { level: 'warning' }))
    }
    const isRendered = await measured(interactions, 'mainr-render-client', async () =>
      render(window, page, logger, page.isHydrating ? await adoption : undefined),
    )
    if (!isRendered) throw new Error('The page has failed. See the error before.')
    window.startWatch?.pageStands()
    // The server's markup asks for this earlier, but the function may be defined only after that markup.
    optional(logger, () => window.requestCloseWelcomeScreen?.())
    if (page.isHydrating) watcher?.isAdopted()
    await editor?.createDocumentServices(page.feskInstance)
    page.host.setViewerLoaded(true)
    logger.appLoaded()
    const answering = import('./afterFirstRender').then(({ answerVisitor }) => answerVisitor(window, page.host))
    await Promise.allSettled([page.viewer.loadAnswers(window), answering])
    window.APP_LOADED = true
    return true
  } catch (error) {
    logger.captureError(error, { tags: { siteLoaded: false } })
    window.startWatch?.giveUp()
    return false
  }
}

/** Runs a step that the page can do without. An error is only reported. */
function optional(logger: ViewerLogger, step: () => void): void {
  try {
    step()
  } catch (error) {
    logger.captureError(error, { level: 'warning' })
  }
}

/** The code that adopts the server's markup. Without it, the page is drawn anew. */
async function loadAdoption(window: Window, services: Parameters<typeof twice>[1], logger: ViewerLogger) {
  const load = () => import('../../model-runtime/binding/adoption')
  // Shapes that the server has loaded may be those of pictures. If their code is missing, the rest is still adopted.
  const shapes =
    isFilled(window.warmupData?.svgShapes) &&
    twice(() => import('../../components/media/drawings'), services).then(
      ({ addDrawings }) => addDrawings(),
      () => {},
    )
  const adoption = await evenOffline(window, () => twice(load, services)).catch(error =>
    logger.captureError(error, { tags: { package: 'adoption' } }),
  )
  await shapes
  return adoption
}
type Adoption = Awaited<ReturnType<typeof loadAdoption>>

async function render(window: Window, page: Done, logger: ViewerLogger, adoption: Adoption): Promise<boolean> {
  const { host, viewer, feskInstance } = page
  const options = { container: containerOf(window), adopt: adoption?.adopt, logger }
  window.removeEventListener('click', window.clickHandler!, true)
  const isRendered = await viewer.renderClientSide(feskInstance, options)
  optional(logger, () => returnToScroll(window, (place, from) => feskInstance.$call('returnToPlace', place, from)))
  host.setRenderPhase(adoption ? 'hydrate' : 'render')
  feskInstance.setReadyToFlushWindowMessages(true)
  return isRendered
}

// Renders a page on the hosting server. The result is the markup, and the data with which the browser goes on. The
// server provides a window with the page's records, which can send requests but can't draw, and the site's fonts.
import { createElement } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { createViewerLogger, openServerOperations } from '../../features/reports/server'
import { createExperiments } from '../../helpers/visitor/experiments'
import { Renderer } from '../../model-runtime/binding/binding'
import { drawFromPlaces } from '../../model-runtime/binding/places'
import type { PageWindow } from '../../page/globals'
import type { WarmupData } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { createBatching } from '../app/batching'
import { browserServices } from '../app/browser'
import { init } from '../app/init'
import { createModuleLoader } from '../app/modules'
import { createOwnPackages } from '../app/packages'
import { createQueryReader, flagsOf } from '../app/pageAddress'
import { adjustPage, adjustSite } from '../app/records'
import { backgroundStyles } from './backgrounds'
import { type SiteFonts, textHeightsFor } from './texts'

export interface RenderedPage {
  markup: string
  /** Styles for visitors without scripts. */
  stylesWithoutScripts: string
  warmupData: WarmupData
}

export async function renderPage(window: PageWindow, fonts: SiteFonts): Promise<RenderedPage> {
  const query = createQueryReader(window.location.href)
  const flags = flagsOf(query)
  const logger = createViewerLogger(flags, undefined, openServerOperations(window))
  adjustPage(window, query)
  const loader = createModuleLoader(window, createOwnPackages(logger), {
    experiments: createExperiments(window),
    logger,
    isOnServer: true,
  })
  const { feskInstance } = await init({
    ...browserServices(window),
    ...{
      window,
      flags,
      loader,
      logger,
      records: adjustSite(window, query, window.rendererModel),
      reportBeatEvent() {},
    },
    isOnServer: true,
    batching: createBatching(task => void setTimeout(task)),
  })
  const warmupData = await settled(feskInstance)
  drawFromPlaces(Renderer)
  const markup = renderToString(createElement(Renderer, { instance: feskInstance }))
  const container = window.document.createElement('div')
  container.innerHTML = markup
  window.document.body.replaceChildren(container)
  feskInstance.$call('layOutOnServer', window.document, textHeightsFor(window.document, fonts))
  logger.appLoaded()
  return {
    markup: container.innerHTML,
    stylesWithoutScripts: backgroundStyles(container, window.serviceTopology),
    warmupData,
  }
}

/** Waits until the model is complete, since some of its parts are loaded later. */
async function settled(instance: FeskInstance): Promise<WarmupData> {
  return new Promise(resolve => {
    const check = (): void => {
      const { warmupData } = instance
      if (!warmupData || !instance.dataRequirementsState) return
      instance.$removeListener(check)
      resolve(warmupData)
    }
    instance.$addListener(check)
    check()
  })
}

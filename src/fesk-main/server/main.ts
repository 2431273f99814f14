// Renders a page on the hosting server. The result is the markup, the tags for search engines, and the data with which
// the browser goes on. The server provides a window with the page's records, which can send requests but can't draw.
import { createElement } from 'preact'
import { renderToString } from 'preact-render-to-string'
import { createViewerLogger, openServerOperations } from '../../features/reports/server'
import { own } from '../../helpers/records'
import { errorPages } from '../../helpers/settings'
import { createExperiments } from '../../helpers/visitor/experiments'
import type { Redirect } from '../../host-model'
import { Renderer } from '../../model-runtime/binding/binding'
import { drawFromPlaces } from '../../model-runtime/binding/places'
import type { SiteTags, WarmupData } from '../../page/records'
import type { FeskInstance } from '../../view-model'
import { loadAnswers } from '../../view-model/lately'
import { createBatching } from '../app/batching'
import { browserServices } from '../app/browser'
import { type Done, init } from '../app/init'
import { createModuleLoader } from '../app/modules'
import { createOwnPackages } from '../app/packages'
import { createQueryReader, flagsOf } from '../app/pageAddress'
import { adjustPage, adjustSite } from '../app/records'
import { layOutForAnyWindow } from './anyWindow/layOut'
import { backgroundStyles } from './backgrounds'
import { withLabels } from './buttons'
import { learnColorNames } from './colorNames'
import { columnStyles } from './columns'
import { layOutWithEdges } from './edges'
import { withStrokes } from './lines'
import { placeRoomStyles } from './placeRoom'
import { offerSharpPictures } from './sharpPictures'
import { labelSizesFor, pageLookIn, type SiteFonts, textHeightsFor } from './texts'
import { sheetsOf } from './texts/sheets'

export interface RenderedPage {
  /** The HTTP status with which the page is sent. */
  status: number
  /** The title and the other tags for the page's head. */
  tags: string
  markup: string
  /** Classes for the elements `body` and `html`, for example while something covers the page. */
  bodyClasses: readonly string[]
  htmlClasses: readonly string[]
  /** Styles for visitors without scripts. */
  stylesWithoutScripts: string
  warmupData: WarmupData
}
/** What only the server knows. */
export interface ServerSite extends SiteTags {
  fonts: SiteFonts
}

const errorStatus: Record<string, number> = {
  [errorPages.FORBIDDEN]: 403,
  [errorPages.NOT_FOUND]: 404,
  [errorPages.INTERNAL_ERROR]: 500,
  [errorPages.UKNOWN_ERROR]: 500,
}
function statusOf({ seo, $model }: FeskInstance): number {
  const { pageId = '' } = $model.navigationInfos.primaryPage ?? {}
  const isNotFound = pageId === $model.rendererModel.customNotFoundPageId
  return seo?.status ?? (isNotFound ? 404 : (own(errorStatus, pageId) ?? 200))
}

/** A process draws either pages for search engines or all others: the classes of some components differ. */
export async function renderPage(window: Window, { fonts, ...siteTags }: ServerSite): Promise<RenderedPage | Redirect> {
  learnColorNames()
  const query = createQueryReader(window.location)
  const flags = flagsOf(query)
  const logger = createViewerLogger(flags, undefined, openServerOperations(window))
  adjustPage(window, query)
  const loader = createModuleLoader(window, createOwnPackages(logger), {
    experiments: createExperiments(window),
    logger,
    isOnServer: true,
  })
  const started = await new Promise<Done | Redirect>((resolve, reject) => {
    init({
      ...browserServices(window),
      ...siteTags,
      ...{
        window,
        flags,
        loader,
        logger,
        records: adjustSite(window, query, window.rendererModel),
        reportBeatEvent() {},
      },
      isOnServer: true,
      onSsrRouteRedirect: resolve,
      batching: createBatching(task => void setTimeout(task)),
    }).then(resolve, reject)
  })
  // A router sends the visitor to another address, so there is no page.
  if ('redirectUrl' in started) return started
  const { feskInstance } = started
  if (feskInstance.$model.navigationInfos.primaryPage?.failedPage)
    throw new Error('The router did not answer. The browser asks it again.')
  const warmupData = await settled(feskInstance)
  // Components may already use these functions while they are drawn.
  await loadAnswers()
  await feskInstance.$call('translateErrorPage')
  drawFromPlaces(Renderer)
  const markup = renderToString(createElement(Renderer, { instance: feskInstance }))
  const container = window.document.createElement('div')
  container.innerHTML = markup
  window.document.body.replaceChildren(container)
  rememberIds(window.document)
  offerSharpPictures(container)
  const declared = sheetsOf(window.document)
  const look = pageLookIn(window.navigator.userAgent)
  const textHeight = textHeightsFor(window.document, fonts, look, declared)
  const labelSize = labelSizesFor(fonts, look, declared)
  feskInstance.$call('layOutOnServer', window.document, request => {
    const layouters = withStrokes(withLabels(request.layouters, labelSize), declared)
    layOutWithEdges({ ...request, textHeight, layouters }, declared, layOutForAnyWindow)
  })
  logger.appLoaded()
  const styles = columnStyles(container) + placeRoomStyles(container)
  return {
    status: statusOf(feskInstance),
    tags: [...(feskInstance.seo?.tagsMarkup ?? []), ...(styles ? [`<style>${styles}</style>`] : [])].join('\n'),
    markup: container.innerHTML,
    bodyClasses: feskInstance.bodyClasses ?? [],
    htmlClasses: feskInstance.htmlClasses ?? [],
    stylesWithoutScripts: backgroundStyles(container, window.serviceTopology),
    warmupData,
  }
}

/**
 * The layout asks for each element many times, and adds none. A document that can't draw may search all of its elements
 * for each id.
 */
function rememberIds(document: Document): void {
  // Where several elements have the same id, the first one counts.
  const elements = [...document.querySelectorAll<HTMLElement>('[id]')].reverse()
  const byId = new Map(elements.map(element => [element.id, element]))
  document.getElementById = id => byId.get(id) ?? null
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

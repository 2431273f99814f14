// Puts a viewer instance into the page: over the server's markup, or from scratch.
import { createElement, hydrate, render, type VNode } from 'preact'
import { isPageBroken, Renderer, type Site } from './binding'
import type { ViewerLogger } from './features'
import { flushSync } from './flushSync'

export interface RenderedSite extends Site {
  setAfterFirstClientRender(isDone: boolean): void
  setIsFirstRenderAfterSSR(isFirst: boolean): void
}

export interface RenderOptions {
  container: Element
  /** The container holds the server's markup of this very page. */
  isHydrating: boolean
  logger: ViewerLogger
  /** Called when the server's markup has been adopted. */
  adopted?: () => void
}

export const createFeskSiteElement = (instance: Site): VNode<any> => createElement(Renderer, { instance })

/** Tells whether the page is there. A failure is reported, never thrown, and what the server drew stands on. */
export async function renderClientSide(instance: RenderedSite, options: RenderOptions): Promise<boolean> {
  const { container, isHydrating, logger, adopted } = options
  const flow = isHydrating ? 'serverRenderFlow' : 'clientRenderFlow'
  const step = isHydrating ? 'hydrate' : 'render'
  logger.appLoadingPhaseStart(flow)
  const isDrawnAlready = container.childElementCount > 0
  const before = isHydrating ? copiesOf(container) : [...container.childNodes]
  try {
    const element = createFeskSiteElement(instance)
    // What the components say while they mount is one batch.
    instance.$runInBatch(() =>
      flushSync(() => (isHydrating ? hydrate(element, container) : render(element, emptied(container)))),
    )
    if (isDrawnAlready && isPageBroken(instance)) throw new Error('A part that holds the whole page could not be rendered.')
  } catch (error) {
    logger.captureError(error, { tags: { renderType: flow } })
    render(null, container)
    container.replaceChildren(...before)
    return false
  }
  logger.log(`finished ${step}`, performance.now())
  performance.mark(`${step} complete`)
  instance.$runInBatch(() => {
    instance.setIsFirstRenderAfterSSR(false)
    instance.setAfterFirstClientRender(true)
  })
  // Browsers translate a page that stands.
  void import('./translatedTexts').then(({ followTranslations }) => followTranslations(container))
    .catch(error => logger.captureError(error, { level: 'warning' }))
  if (isHydrating) adopted?.()
  logger.appLoadingPhaseFinish(flow)
  return !isPageBroken(instance)
}

/** In a document of their own, where they stay asleep. */
const copiesOf = (container: Element): ChildNode[] =>
  [...document.implementation.createHTMLDocument().importNode(container, true).childNodes]

function emptied(container: Element): Element {
  container.replaceChildren()
  return container
}

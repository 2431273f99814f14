// Puts a viewer instance into the page: over the server's markup, or from scratch.
import { createElement, hydrate, render, type VNode } from 'preact'
import { Renderer, type Site } from './binding'
import type { ViewerLogger } from './features'
import { flushSync } from './flushSync'
import { followTranslations } from './translatedTexts'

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

/** Tells whether the page is there. A failure is reported, never thrown. */
export async function renderClientSide(instance: RenderedSite, options: RenderOptions): Promise<boolean> {
  const { container, isHydrating, logger, adopted } = options
  const flow = isHydrating ? 'serverRenderFlow' : 'clientRenderFlow'
  const step = isHydrating ? 'hydrate' : 'render'
  logger.appLoadingPhaseStart(flow)
  const element = createFeskSiteElement(instance)
  try {
    // What the components say while they mount is one batch.
    instance.$runInBatch(() =>
      flushSync(() => (isHydrating ? hydrate(element, container) : render(element, emptied(container)))),
    )
    followTranslations(container)
    logger.log(`finished ${step}`, performance.now())
    performance.mark(`${step} complete`)
    instance.$runInBatch(() => {
      if (isHydrating) instance.setIsFirstRenderAfterSSR(false)
      instance.setAfterFirstClientRender(true)
    })
    if (isHydrating) adopted?.()
    logger.appLoadingPhaseFinish(flow)
    return true
  } catch (error) {
    logger.captureError(error, { tags: { renderType: flow } })
    return false
  }
}

function emptied(container: Element): Element {
  container.replaceChildren()
  return container
}

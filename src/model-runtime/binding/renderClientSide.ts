// Renders a viewer instance into the page: over the server's markup, or from scratch.
import { render } from 'preact'
import { patiently } from '../../helpers/visitor/patience'
import type { ViewerLogger } from '../features'
import type { Adoption, adopt } from './adoption'
import { createFeskSiteElement, isPageBroken, type Site } from './binding'
import { flushSync } from './flushSync'

export interface RenderedSite extends Site {
  setAfterFirstClientRender(isDone: boolean): void
  setIsFirstRenderAfterSSR(isFirst: boolean): void
}

interface RenderOptions {
  container: Element
  /** Adopts the server's markup of this very page, if the container holds it. */
  adopt?: typeof adopt | undefined
  logger: ViewerLogger
}

/**
 * Resolves to whether the page works. A failure is reported, never thrown, and the server's markup stays.
 */
export async function renderClientSide(instance: RenderedSite, options: RenderOptions): Promise<boolean> {
  const { container, adopt, logger } = options
  const flow = adopt ? 'serverRenderFlow' : 'clientRenderFlow'
  const step = adopt ? 'hydrate' : 'render'
  logger.appLoadingPhaseStart(flow)
  const isDrawnAlready = container.childElementCount > 0
  const before = adopt ? copiesOf(container) : [...container.childNodes]
  const endFirstRender = (): void =>
    instance.$runInBatch(() => {
      instance.setIsFirstRenderAfterSSR(false)
      instance.setAfterFirstClientRender(true)
    })
  let adoption: Adoption | undefined
  try {
    if (adopt) adoption = adopt(instance, container, endFirstRender)
    // Changes that components make to the model while they mount are one batch.
    else instance.$runInBatch(() => flushSync(() => render(createFeskSiteElement(instance), emptied(container))))
    if (isDrawnAlready && isPageBroken(instance)) {
      throw new Error('A component around the page has failed.')
    }
  } catch (error) {
    logger.captureError(error, { tags: { renderType: flow } })
    adoption?.end()
    render(null, container)
    container.replaceChildren(...before)
    return false
  }
  logger.log(`finished ${step}`, performance.now())
  performance.mark(`${step} complete`)
  if (adoption) await adoption.complete()
  else endFirstRender()
  // Browsers only translate a page once it is complete, so this code can load late.
  const failed = (error: unknown): void => logger.captureError(error, { level: 'warning' })
  void patiently(window, () => import('./translatedTexts'), { failed }).then(({ followTranslations }) =>
    followTranslations(container),
  )
  logger.appLoadingPhaseFinish(flow)
  return !isPageBroken(instance)
}

/** Copies of the server's markup, in a separate document. There they can't load pictures or run scripts. */
const copiesOf = (container: Element): ChildNode[] => [
  ...document.implementation.createHTMLDocument().importNode(container, true).childNodes,
]

function emptied(container: Element): Element {
  container.replaceChildren()
  return container
}

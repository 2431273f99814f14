// Defines the page's own elements. Those that stand in the document already start working at once.
import { queryOf } from '../helpers/addresses/address'
import { getMediaFullStaticUrl, imageClient } from '../helpers/pictures'
import type { PageRecords } from '../page/records'
import { createBackgroundImageElement } from './backgroundImage'
import { createBackgroundMediaElement } from './backgroundMedia'
import { createDropdownMenuElement } from './dropdownMenu'
import { createBaseElement } from './element'
import { createFrameElement } from './frame'
import type { ElementsWindow } from './handOver'
import { createImageElement } from './image'
import { createNearness } from './nearness'
import { createParallax } from './parallax'
import { createScheduler } from './scheduler'
import { createBiService, type Services } from './services'
import { addRules } from './styling'

/** A page global: the viewer and packages from outside look for it. */
export interface CustomElementsPackage {
  /** Only responsive sites have such frames, once their document is there. */
  defineQuvIframe(): void
  setServices: { bi: ReturnType<typeof createBiService>['handOver'] }
  loadedModules: { imageClient: typeof imageClient }
}

export function startCustomElements(
  page: Pick<PageRecords, 'serviceTopology' | 'rendererModel'> & ElementsWindow,
): void {
  const { mediaRootUrl, staticMediaUrl } = page.serviceTopology
  const scheduler = createScheduler()
  const { handOver, ...biService } = createBiService()
  const services: Services = {
    scheduler,
    biService,
    nearness: createNearness(),
    parallax: createParallax(scheduler),
    surroundings: {
      getMediaFullStaticUrl: path => getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path),
      query: queryOf(location.search),
      // It changes when the page is zoomed, or moved to another screen.
      get devicePixelRatio() {
        return devicePixelRatio
      },
    },
    isViewerMode: !page.rendererModel.previewMode,
  }

  // A picture that nobody has asked for yet would show its alternative text. Screen readers still read it.
  addRules('quv-image img:not([src]){opacity:0}')
  const Element = createBaseElement(scheduler)
  define('quv-element', Element)
  define('quv-image', createImageElement(Element, services))
  define('quv-bg-image', createBackgroundImageElement(Element, services))
  define('quv-bg-media', createBackgroundMediaElement(Element, services))
  define('quv-dropdown-menu', createDropdownMenuElement(Element, scheduler))

  page.customElementsPackage = {
    defineQuvIframe: () => define('quv-iframe', createFrameElement(Element, services)),
    setServices: { bi: handOver },
    loadedModules: { imageClient },
  }
  if (page.customElementsBi) handOver(...page.customElementsBi)
}

const define = (name: string, element: CustomElementConstructor): void => {
  if (!customElements.get(name)) customElements.define(name, element)
}

// Defines our custom elements. Elements that are already in the document start to work immediately.
import { queryOf } from '../helpers/addresses/address'
import { addSheet } from '../helpers/look/addSheet'
import { getMediaFullStaticUrl, imageClient } from '../helpers/pictures'
import type { PageRecords } from '../page/records'
import { createBackgroundImageElement } from './backgroundImage'
import { createBackgroundMediaElement } from './backgroundMedia'
import { createDropdownMenuElement } from './dropdownMenu'
import { createBaseElement } from './element'
import type { ElementsWindow } from './handOver'
import { createImageElement } from './image'
import { createNearness } from './nearness'
import type { RareParts } from './rare'
import { createScheduler } from './scheduler'
import { createBiService, type Services } from './services'

/** The global `customElementsPackage`, which the viewer and external packages use. */
export interface CustomElementsPackage {
  /** Defines `quv-iframe`. The pages of responsive sites call this themselves, once their document is complete. */
  defineQuvIframe(): void
  setServices: { bi: ReturnType<typeof createBiService>['handOver'] }
  loadedModules: { imageClient: typeof imageClient }
}

/**
 * Moves the backgrounds with `BgParallax`. If the animations did this once they have loaded, the pictures would jump. They
 * do it where the browser has no timelines for styles.
 */
const parallax = `@supports(view-timeline:--drift){@media screen and (prefers-reduced-motion:no-preference){
:has(>[data-effect=BgParallax]){view-timeline:--drift}
[data-effect=BgParallax]{animation:drift linear both;animation-timeline:--drift;animation-range-end:cover 1000vh}}}
@keyframes drift{0%{translate:0 20vh}to{translate:0 -180vh}}`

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
    surroundings: {
      getMediaFullStaticUrl: path => getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path),
      query: queryOf(location.search),
      // This is a getter, because the ratio changes when the visitor zooms or moves the window to another screen.
      get devicePixelRatio() {
        return devicePixelRatio
      },
    },
    isViewerMode: !page.rendererModel.previewMode,
  }

  // Without an address, the browser would show the alternative text. With `opacity`, screen readers can still read it.
  // The text of a missing picture needs `display` (see `features/pictures`). Were it set later, Chrome would blank each
  // picture that waits for a sharper one.
  addSheet(document, 'quv-image img{display:inline-block}quv-image img:not([src]){opacity:0}' + parallax)
  const Element = createBaseElement(scheduler)
  const rare: RareParts = {
    async load() {
      const { createRareElements } = await import('./rare')
      return (rare.loaded ??= createRareElements(Element, services))
    },
  }
  // Their pictures need it, so it is requested before the first of them is laid out.
  if (page.rendererModel.siteMetaData?.isResponsive) void rare.load()
  define('quv-element', Element)
  define('quv-image', createImageElement(Element, services, rare))
  define('quv-bg-image', createBackgroundImageElement(Element, services))
  define('quv-bg-media', createBackgroundMediaElement(Element, services))
  define('quv-dropdown-menu', createDropdownMenuElement(Element, scheduler))

  page.customElementsPackage = {
    defineQuvIframe: () => void rare.load().then(({ QuvIframe }) => define('quv-iframe', QuvIframe)),
    setServices: { bi: handOver },
    loadedModules: { imageClient },
  }
  if (page.customElementsBi) handOver(...page.customElementsBi)
}

const define = (name: string, element: CustomElementConstructor): void => {
  if (!customElements.get(name)) customElements.define(name, element)
}

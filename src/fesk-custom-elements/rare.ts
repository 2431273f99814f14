// What few pages need of our custom elements: pictures of responsive sites, which can also scroll slower than the page,
// shapes that must be measured, and `quv-iframe`. It is a file of its own, which loads with the first of them.
import type { ImageInfo } from './contract'
import type { BaseElement } from './element'
import { createFrameElement } from './frame'
import { fitMask } from './mask'
import { createParallax } from './parallax'
import type { Picture, PictureLayout } from './picture'
import { layOutResponsive } from './responsiveImage'
import type { Services } from './services'

interface RareElements {
  QuvIframe: CustomElementConstructor
  layOutResponsive(element: HTMLElement, picture: Picture, info: ImageInfo): PictureLayout
  fitMask(mask: SVGSVGElement): void
  /** Ends what scrolls a picture that has left the page. */
  forget(element: HTMLElement): void
}
/** The rare parts, once they are loaded. */
export interface RareParts {
  loaded?: RareElements
  load(): Promise<RareElements>
}

export function createRareElements(Element: BaseElement, services: Services): RareElements {
  const parallax = createParallax(services.scheduler)
  return {
    QuvIframe: createFrameElement(Element, services),
    layOutResponsive: (element, picture, info) => layOutResponsive(element, picture, info, services, parallax),
    fitMask: mask => fitMask(mask, services),
    forget: parallax.forget,
  }
}

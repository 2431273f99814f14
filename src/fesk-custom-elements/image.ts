// `quv-image`: asks for its picture at the size of its own box, when it comes near to what the visitor sees.
import type { ImageInfo } from './contract'
import { recordIn, type BaseElement } from './element'
import { layOutFixed } from './fixedImage'
import { addressIn, clearPicture, showPicture, type Picture } from './picture'
import { layOutResponsive } from './responsiveImage'
import type { Services } from './services'

/** A picture that shows something already follows its box only when that has come to rest. */
const REST = 250

export function createImageElement(Element: BaseElement, services: Services) {
  const { scheduler, nearness, parallax } = services

  return class QuvImage extends Element {
    static readonly observedAttributes = ['data-image-info']
    private rest = 0

    override disconnectedCallback(): void {
      super.disconnectedCallback()
      clearTimeout(this.rest)
      nearness.forget(this)
      parallax.forget(this)
    }

    override layOut(): void {
      const info = recordIn<ImageInfo>(this.dataset['imageInfo'])
      if (!info?.imageData) return
      const drawing = this.dataset['isSvg'] === 'true' ? this.querySelector('svg') : null
      const picture = this.querySelector<Picture>(drawing ? 'image' : 'img')
      this.unobserveChildren()
      this.observeChildren(picture ? this : (drawing ?? this))
      clearTimeout(this.rest)
      if (!picture) return
      if (!info.imageData.uri) return scheduler.mutate(() => clearPicture(this, picture))

      const isResponsive = this.dataset['isResponsive'] === 'true' || this.querySelector('picture') !== null
      const { patch, onAsked } = (isResponsive ? layOutResponsive : layOutFixed)(this, picture, info, services)
      const load = (): void => {
        if (!this.isConnected) return
        const box = this.getBoundingClientRect()
        const show = (): void => {
          if (showPicture(this, picture)) onAsked?.()
        }
        scheduler.mutate(() => nearness.whenNear(this, box, show))
      }
      scheduler.mutate(patch)
      if (!addressIn(picture) || this.dataset['hasSsrSrc']) load()
      else this.rest = window.setTimeout(() => scheduler.measure(load), REST)
    }
  }
}

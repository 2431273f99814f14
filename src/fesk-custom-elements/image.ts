// The element `quv-image` requests its picture at the size of the element, once it is near the visible part of the
// page.
import type { ImageInfo } from './contract'
import { type BaseElement, recordIn } from './element'
import { layOutFixed } from './fixedImage'
import { addressIn, clearPicture, type Picture, showPicture } from './picture'
import type { RareParts } from './rare'
import type { Services } from './services'

export function createImageElement(Element: BaseElement, services: Services, rare: RareParts) {
  const { scheduler, nearness } = services

  return class QuvImage extends Element {
    static readonly observedAttributes = ['data-image-info']

    override disconnectedCallback(): void {
      super.disconnectedCallback()
      nearness.forget(this)
      rare.loaded?.forget(this)
    }

    override layOut(): void {
      const info = recordIn<ImageInfo>(this.dataset['imageInfo'])
      if (!info?.imageData) return
      // `data-is-svg` can still be that of the server, which may not have had the shape that cuts the picture.
      const drawing = this.querySelector('img') ? null : this.querySelector('svg')
      // The shape that cuts a photo comes before it, and can contain pictures too.
      const photo = this.querySelector<Picture>('[data-svg-mask]')
      const picture = photo ?? this.querySelector<Picture>(drawing ? 'image' : 'img')
      this.unobserveChildren()
      this.observeChildren(picture ? this : (drawing ?? this))
      const { uri } = info.imageData
      if (!picture) return
      if (!uri) return scheduler.mutate(() => clearPicture(this, picture))

      const isResponsive = this.dataset['isResponsive'] === 'true' || this.querySelector('picture') !== null
      const layOut = isResponsive ? rare.loaded?.layOutResponsive : layOutFixed
      if (!layOut) return void rare.load().then(() => this.reLayout())
      const { patch, onAsked } = layOut(this, picture, info, services)
      const ask = (): void => {
        // A background that stays in place in the window is always near. So it is there before its strip is. While the page
        // loads, the browser holds back what the strip hides, or the page would wait for all of them.
        if (document.readyState !== 'complete' && this.dataset['hasBgScrollEffect'] === 'true') {
          const photo = picture as HTMLImageElement
          photo.loading = 'lazy'
          addEventListener('load', () => (photo.loading = 'eager'))
        }
        const box = this.getBoundingClientRect()
        const show = (): void => {
          if (showPicture(this, picture)) onAsked?.()
        }
        scheduler.mutate(() => nearness.whenNear(this, box, show))
      }
      scheduler.mutate(patch)
      // Shapes that owners upload keep their own `viewBox`.
      const mask = drawing?.querySelector<SVGSVGElement>('svg[data-type]:not([data-bbox]):not([data-type=ugc])')
      if (mask) void rare.load().then(({ fitMask }) => fitMask(mask))
      this.load(!this.dataset['hasSsrSrc'] && addressIn(picture)?.includes(uri), ask)
    }
  }
}

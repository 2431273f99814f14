// The element `quv-bg-image` shows a background's picture or tiles. A new picture replaces the old one once it has
// loaded.
import { cssUrl } from '../helpers/look/css'
import { getImageComputedProperties } from '../helpers/pictures'
import type { TiledImageInfo } from './contract'
import { type BaseElement, containerOf, recordIn } from './element'
import type { Services } from './services'
import { setStyle } from './styling'

export function createBackgroundImageElement(Element: BaseElement, { scheduler, nearness, surroundings }: Services) {
  return class QuvBgImage extends Element {
    static readonly observedAttributes = ['data-tiled-image-info']
    /** The address of the last requested picture. When an older picture arrives after it, we drop the older one. */
    private address = ''

    override disconnectedCallback(): void {
      super.disconnectedCallback()
      nearness.forget(this)
    }

    override layOut(): void {
      const info = recordIn<TiledImageInfo>(this.dataset['tiledImageInfo'])
      if (!info?.imageData) return
      const { displayMode: fittingType, uri } = info.imageData
      // A fixed layer is as wide as the window until it has been laid out. Its container has the final width.
      const layer = this.closest<HTMLElement>('quv-bg-media')
      const containerId = this.dataset['hasBgScrollEffect'] ? info.containerId : layer?.dataset['containerId']
      const { offsetWidth } = containerId ? containerOf(this, containerId) : this
      const { width, height } = info.size ?? { width: offsetWidth, height: this.offsetHeight }
      const request = { ...info, fittingType, containerWidth: width, containerHeight: height }
      const { uri: address, css } = getImageComputedProperties(request, surroundings, 'bg')
      scheduler.mutate(() => setStyle(this, css.container ?? {}))
      if (!address || !uri) return
      this.load(this.address.includes(uri), () => {
        const box = this.getBoundingClientRect()
        scheduler.mutate(() => nearness.whenNear(this, box, () => this.show(address)))
      })
    }

    private show(address: string): void {
      if (address === this.address) return
      this.address = address
      const backgroundImage = cssUrl(address)
      if (this.style.backgroundImage === backgroundImage) return
      const picture = new Image()
      picture.onload = () => {
        if (address === this.address) scheduler.mutate(() => setStyle(this, { backgroundImage }))
      }
      picture.onerror = () => {
        if (address !== this.address) return
        // Without the address, the next layout requests the picture again.
        this.address = ''
        addEventListener('online', () => this.address || this.show(address), { once: true })
      }
      picture.src = address
    }
  }
}

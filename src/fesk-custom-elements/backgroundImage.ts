// `quv-bg-image`: the picture or the tiles of a background. A new one replaces the old only when it is there.
import { cssUrl } from '../coreUtils/css'
import { getImageComputedProperties } from '../image-client'
import type { TiledImageInfo } from './contract'
import { containerOf, recordIn, type BaseElement } from './element'
import type { Services } from './services'
import { setStyle } from './styling'

export function createBackgroundImageElement(Element: BaseElement, { scheduler, nearness, surroundings }: Services) {
  return class QuvBgImage extends Element {
    static readonly observedAttributes = ['data-tiled-image-info']
    /** Of the picture that was asked for last. An older one that comes late is dropped. */
    private address = ''

    override disconnectedCallback(): void {
      super.disconnectedCallback()
      nearness.forget(this)
    }

    override layOut(): void {
      const info = recordIn<TiledImageInfo>(this.dataset['tiledImageInfo'])
      if (!info?.imageData) return
      const { displayMode } = info.imageData
      const { offsetWidth } = this.dataset['hasBgScrollEffect'] ? containerOf(this, info.containerId) : this
      const request = {
        ...info,
        fittingType: displayMode,
        containerWidth: offsetWidth,
        containerHeight: this.offsetHeight,
      }
      const box = this.getBoundingClientRect()
      scheduler.mutate(() => {
        const { uri, css } = getImageComputedProperties(request, surroundings, 'bg')
        setStyle(this, css.container ?? {})
        if (uri) nearness.whenNear(this, box, () => this.show(uri))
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
      // The next layout tries again.
      picture.onerror = () => {
        if (address === this.address) this.address = ''
      }
      picture.src = address
    }
  }
}

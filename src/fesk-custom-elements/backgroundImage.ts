// The element `quv-bg-image` shows a background's picture or tiles. A new picture replaces the old one once it has
// loaded.
import { cssUrl } from '../helpers/look/css'
import { backgroundIn } from './backgroundPicture'
import type { BaseElement } from './element'
import type { Services } from './services'
import { setStyle } from './styling'

export function createBackgroundImageElement(Element: BaseElement, { scheduler, nearness, surroundings }: Services) {
  return class QuvBgImage extends Element {
    static readonly observedAttributes = ['data-tiled-image-info']
    /** The address of the last requested picture. When an older picture arrives after it, we drop the older one. */
    private address = ''
    private picture: HTMLImageElement | undefined

    override disconnectedCallback(): void {
      super.disconnectedCallback()
      nearness.forget(this)
    }

    override layOut(): void {
      const picture = backgroundIn(this, surroundings)
      if (!picture) return
      const { uri, address, css } = picture
      scheduler.mutate(() => setStyle(this, css.container ?? {}))
      if (!address || !uri) return
      this.load(this.address.includes(uri), () => {
        const box = this.getBoundingClientRect()
        scheduler.mutate(() => nearness.whenNear(this, box, isForPaper => this.show(address, isForPaper)))
      })
    }

    private show(address: string, isForPaper = false): void {
      // "features/pictures" lays the element out again when its picture has failed.
      const hasFailed = this.picture?.complete && !this.picture.naturalWidth
      if (address === this.address && !hasFailed) return
      this.address = address
      // The server may have written the address already. Safari asks anew only for another one.
      const backgroundImage = cssUrl(hasFailed ? `${address}#` : address)
      if (isForPaper) return setStyle(this, { backgroundImage })
      const picture = new Image()
      this.picture = picture
      picture.onload = () => {
        if (address === this.address) scheduler.mutate(() => setStyle(this, { backgroundImage }))
      }
      picture.onerror = () => {
        if (address === this.address) this.dispatchEvent(new Event('error'))
      }
      picture.src = address
    }
  }
}

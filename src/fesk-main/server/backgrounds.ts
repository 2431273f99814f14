// Creates the styles that show backgrounds to visitors without scripts. For all others, each background loads its
// picture in the right size, so an address in the markup would load a second picture.
import type { ImageInfo, TiledImageInfo } from '../../fesk-custom-elements'
import { cssName, cssUrl } from '../../helpers/look/css'
import { getImageComputedProperties, getMediaFullStaticUrl } from '../../helpers/pictures'
import { parseJson } from '../../helpers/records'
import type { ServiceTopology } from '../../page/records'

/** The largest width in pixels, since the server doesn't know the width of the window. */
const LONGEST = 1920

export const backgroundStyles = (page: HTMLElement, { mediaRootUrl, staticMediaUrl }: ServiceTopology): string =>
  [...page.querySelectorAll<HTMLElement>('quv-bg-image[id],quv-image[id]')]
    .map(element => {
      // The server has written the addresses of photos, since their sizes are known.
      if (element.querySelector('img[src],svg')) return ''
      const { tiledImageInfo, imageInfo } = element.dataset
      const info = parseJson(tiledImageInfo ?? imageInfo) as TiledImageInfo | ImageInfo | undefined
      const { width = 0, height = 0, displayMode } = info?.imageData ?? {}
      if (!info || !width || !height) return ''
      const scale = Math.min(1, LONGEST / width)
      const { uri, css } = getImageComputedProperties(
        {
          ...info,
          fittingType: displayMode,
          containerWidth: Math.round(width * scale),
          containerHeight: Math.round(height * scale),
        },
        {
          getMediaFullStaticUrl: path => getMediaFullStaticUrl(mediaRootUrl, staticMediaUrl, path),
          devicePixelRatio: 1,
        },
        'bg',
      )
      const { backgroundSize = 'auto', backgroundRepeat = 'repeat', backgroundPosition = '0 0' } = css.container ?? {}
      const background = `${cssUrl(uri)} ${backgroundPosition}/${backgroundSize} ${backgroundRepeat}`
      const id = cssName(element.id)
      // An image without an address would show its description over the picture.
      return `#${id}{background:${background}}#${id} img{opacity:0}`
    })
    .join('\n')

// One picture on the stage, with its texts. A small version is shown until the large one has loaded.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import { getImageComputedProperties, type Size } from '../../helpers/pictures'
import type { DataItem } from '../../page/records'
import { fit } from './sizes'
import { ITEM_WIDTH } from './stage'
import type { ZoomProps } from './zoomProps'

const QUALITY = 85

export const TouchMediaZoomItem = defineComponent({
  displayName: 'TouchMediaZoomItem',
  statics: { compType: 'wysiwyg.viewer.components.TouchMediaZoomItem' },
  mixins: [skinBasedComp],
  propTypes: {
    getMediaFullStaticUrl: keys.ServiceTopology.getMediaFullStaticUrl,
    devicePixelRatio: keys.Device.devicePixelRatio,
  },
  given: {} as {
    zoom: ZoomProps
    item: DataItem
    itemLeft: number
    isCurrent: boolean
    showInfo: boolean
    scale: number
  },

  getSkinProperties() {
    const {
      item,
      itemLeft,
      isCurrent,
      showInfo,
      scale,
      zoom: { screen, linkOf, linkText },
    } = this.props
    const [title, description, link] = [item['title'], item['description'], linkOf(item)]
    const size = fit(item as object, screen)
    const field = (text: unknown) => ({ dir: 'auto', className: this.classSet({ hidden: !text }), children: text })
    const isInfoShown = showInfo && Boolean(title || description || link?.href)
    return {
      '': {
        'aria-hidden': !isCurrent,
        inert: !isCurrent,
        className: this.classSet({ parallax: size.width >= screen.width }),
        style: { width: screen.width * ITEM_WIDTH, left: `${itemLeft}%` },
      },
      imageContainer: { style: { width: screen.width, position: 'relative' } },
      lowRes: { ...this.picture(size, 0.25), alt: '', className: this.classSet({ fast: true }) },
      // The picture's size follows the zoom, so that it stays sharp.
      hirRes: {
        ...this.picture(size, scale),
        alt: item['alt'] || title || '',
        className: this.classSet({ heavy: true }),
      },
      info: {
        'data-is-text': true,
        className: this.classSet({ hidden: !isInfoShown }),
        inert: !isInfoShown,
        style: { width: screen.width },
      },
      title: field(title),
      description: field(description),
      link: { ...link, ...field(link?.href && linkText()) },
    }
  },

  picture({ width, height }: Size, scale: number): Record<string, unknown> {
    const { item, getMediaFullStaticUrl, devicePixelRatio } = this.props
    const request = {
      imageData: item as object,
      containerWidth: Math.round(width * scale),
      containerHeight: Math.round(height * scale),
      displayMode: 'fit' as const,
      quality: { quality: QUALITY, ...(item['quality'] as object | undefined) },
    }
    const { uri } = getImageComputedProperties(request, { getMediaFullStaticUrl, devicePixelRatio }, 'img')
    // Where the service can't crop, it sends the whole picture.
    return { src: uri || undefined, draggable: false, style: { width, height, objectFit: 'contain' } }
  },
})

// An open picture with its title, description and link.
import { createElement } from 'preact'
import { Image } from '../../components/media/Image'
import {
  componentClass,
  defineComponent,
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  keys,
  required,
  skinBasedComp,
} from '../../componentsCore'
import type { ZoomSizes } from './sizes'
import type { ZoomProps } from './zoomProps'

export const deviceWord = ({ isMobileDevice, isTabletDevice }: Readonly<Record<string, any>>): string =>
  isMobileDevice ? 'mobile' : isTabletDevice?.() ? 'tablet' : 'desktop'

const QUALITY = 90

export const ImageZoomDisplayer = defineComponent({
  displayName: 'ImageZoomDisplayer',
  statics: { compType: 'wysiwyg.components.ImageZoomDisplayer' },
  mixins: [skinBasedComp],
  propTypes: {
    ...getDorvoTypesByDefinition(Image),
    compData: required(keys.Component.compData),
    isTabletDevice: keys.Device.isTabletDevice,
  },
  given: {} as {
    zoom: ZoomProps
    sizes: ZoomSizes
    onPictureClick(event: Event): void
    onTextHeight(height: number): void
  },
  getTransformedCssStates(): object {
    return { $device: deviceWord(this.props) }
  },

  componentDidMount() {
    this.measureTexts()
  },
  componentDidUpdate() {
    this.measureTexts()
  },
  measureTexts() {
    this.props.onTextHeight(this.refs['panel']?.offsetHeight ?? 0)
  },

  getSkinProperties() {
    const { compData: item, sizes, zoom, onPictureClick } = this.props
    const link = zoom.linkOf(item)
    const hasTexts = Boolean(item['title'] || item['description'] || link?.href)
    const panelStyle = { display: 'flow-root', position: 'relative', width: sizes.textWidth, margin: '0 auto' }
    return {
      '': { itemScope: true, itemType: 'https://schema.org/ImageObject' },
      image: {
        style: { width: sizes.picture.width, height: sizes.picture.height, margin: '0 auto', cursor: 'pointer' },
        onClick: onPictureClick,
        children: this.picture(),
      },
      panel: hasTexts ? { style: panelStyle } : 'remove',
      title: item['title'] ? { dir: 'auto', itemProp: 'name', 'aria-hidden': true, children: item['title'] } : 'remove',
      description: item['description']
        ? { dir: 'auto', itemProp: 'description', children: item['description'] }
        : 'remove',
      link: link?.href ? { ...link, children: zoom.linkText() } : 'remove',
    }
  },

  picture() {
    const { props } = this
    const { id, compData: item, sizes, styleId } = props
    const component = componentClass(Image)
    return createElement(component, {
      ...getChildDorvoTypes(component, props),
      ...getChildStyleDataFromSkinPart('image', this.getSkinExports(), styleId),
      id: `${id}image`,
      key: item.id,
      structure: {},
      imageData: { ...item, alt: item['alt'] || item['title'], itemProp: 'contentUrl' },
      containerWidth: sizes.picture.width,
      containerHeight: sizes.picture.height,
      displayMode: 'full',
      quality: { ...(item['quality'] as object | undefined), quality: QUALITY },
      shouldRenderSrc: true,
      filterEffect: props.compProp?.filterEffect,
      describedById: item['description'] && `${id}description`,
    } as object)
  },
})

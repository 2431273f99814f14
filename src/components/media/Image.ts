// A picture in a box of a given size. Photos, galleries and players use this component for their pictures.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import type { ImageInfo, Presence } from '../../fesk-custom-elements'
import { isExternalImage, type Size, shownSize } from '../../helpers/pictures'
import { drawsSvg, getImageComponents, hasMask, type ImageProps } from './imageElements'

export interface ImageComponentProps extends ImageProps {
  containerId?: string
  hasBgScrollEffect?: boolean
  isImageZoomed?: boolean
  setCompData?(size: Size): void
  onMouseEnter?(id: string): void
  onTouchStart?(id: string): void
  'data-style'?: string
}

/** Props about the site that both `Image` and `ZoomedImage` need. */
export const imagePropTypes = {
  cssFiltersSupported: keys.BrowserFlags.cssFiltersSupported,
  currentUrl: keys.currentUrl,
  getMediaFullStaticUrl: keys.ServiceTopology.getMediaFullStaticUrl,
  devicePixelRatio: keys.Device.devicePixelRatio,
}

const presence = (isSo: unknown): Presence => (isSo ? 'true' : '')

/** The root element, which requests the picture as soon as it has a size, and the attributes that it reads. */
export function layoutProps(props: ImageComponentProps): Record<string, unknown> {
  const { displayMode, alignType, containerId } = props
  // Only the needed fields: a data item contains much more, even the page that it links to.
  const { uri, width, height, name, crop, focalPoint, quality, upscaleMethod, devicePixelRatio, opacity } =
    props.imageData
  const picture = { uri, width, height, name, crop, focalPoint, quality, upscaleMethod, devicePixelRatio, opacity }
  const info: ImageInfo = { imageData: { ...picture, displayMode }, containerId, alignType, displayMode }
  return {
    tagName: 'quv-image',
    'data-image-info': JSON.stringify(info),
    'data-style': props['data-style'],
    'data-is-svg': drawsSvg(props),
  }
}

const ofRoot = ['visibility', 'transform', 'width', 'height']
/** The other styles as text for an attribute. The layout writes them together with the picture's place. */
const declarationsOf = (style: Readonly<Record<string, unknown>>): string =>
  Object.entries(style)
    .filter(([name, value]) => typeof value === 'string' && value && !ofRoot.includes(name))
    .map(([name, value]) => `${name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)}:${value}`)
    .join(';')

const notEvents = ['onImageUnmount', 'onComponentWillUpdate']
const isForRoot = (name: string): boolean => /^(?:data-|aria-|on[A-Z])/.test(name) && !notEvents.includes(name)

export const Image = defineComponent({
  displayName: 'Image',
  statics: { compType: 'core.components.Image' },
  mixins: [skinBasedComp],
  propTypes: { ...imagePropTypes, onImageUnmount: keys.Images.onImageUnmount },
  given: {} as ImageComponentProps,
  getDefaultSkinName: () => 'skins.core.ImageNewSkinZoomable',

  componentDidMount() {
    this.keepNaturalSize()
  },
  componentDidUpdate() {
    this.keepNaturalSize()
  },
  componentWillUnmount() {
    this.props.onImageUnmount?.(this.props.id)
  },

  isExternal(): boolean {
    return isExternalImage(this.props.imageData.uri ?? '')
  },
  /** Stores the size of a picture from another server. It isn't known before the picture has loaded. */
  keepNaturalSize() {
    const { imageData, setCompData } = this.props
    if (!setCompData || !this.isExternal()) return
    const { naturalWidth: width = 0, naturalHeight: height = 0 } = this.refs['']?.querySelector('img') ?? {}
    if (height && (width !== imageData.width || height !== imageData.height)) setCompData({ width, height })
  },

  getSkinProperties() {
    const { props } = this
    const { id, shouldRenderSrc, hasBgScrollEffect, onMouseEnter, onTouchStart } = props
    return {
      '': {
        ...Object.fromEntries(Object.entries(props).filter(([name]) => isForRoot(name))),
        'data-style': declarationsOf(props.style ?? {}),
        'data-has-bg-scroll-effect': presence(hasBgScrollEffect),
        ...layoutProps(props),
        'data-image-zoomed': props.isImageZoomed,
        'data-has-ssr-src': presence(shouldRenderSrc),
        'data-is-svg-mask': hasMask(props),
        ...(onMouseEnter && { onMouseEnter: () => onMouseEnter(id) }),
        ...(onTouchStart && { onTouchStart: () => onTouchStart(id) }),
        ...(this.isExternal() && { onLoadCapture: this.keepNaturalSize }),
        style: this.rootStyle(),
        addChildren: getImageComponents(props),
      },
    }
  },

  rootStyle(): Record<string, unknown> {
    const { style = {}, imageData, containerWidth, containerHeight, shouldRenderSrc } = this.props
    const opacity = style.opacity ?? imageData.opacity
    const { width, height } = shownSize(imageData)
    const isOpen = containerWidth === undefined && containerHeight === undefined
    const given = [...ofRoot, 'position'].filter(name => name in style).map(name => [name, style[name]])
    return {
      // Custom elements are inline by default, and would have no size.
      display: 'block',
      width: isOpen ? '100%' : containerWidth,
      height: containerHeight ?? '100%',
      // This counts in a frame that is as high as the picture. Else the picture would grow with its frame, without end.
      ...(isOpen && width && height && { aspectRatio: `${width} / ${height}`, minHeight: 0 }),
      ...(shouldRenderSrc && { top: style.top ?? 0, left: style.left ?? 0 }),
      ...Object.fromEntries(given),
      ...(typeof opacity === 'number' && { opacity }),
    }
  },
})

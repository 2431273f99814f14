// One picture in a box of a given size. Photos, galleries and players create it for what they show.
import { defineComponent, keys, skinBasedComp } from '../../componentsCore'
import type { Flag, ImageInfo, Presence } from '../../fesk-custom-elements'
import { isExternalImage } from '../../image-client'
import { drawsSvg, getImageComponents, hasMask, type ImageProps } from './imageElements'

/** What both kinds of picture ask of the site. */
export const imagePropTypes = {
  cssFiltersSupported: keys.BrowserFlags.cssFiltersSupported, currentUrl: keys.currentUrl, renderType: keys.PublicModel.renderType,
  getMediaFullStaticUrl: keys.ServiceTopology.getMediaFullStaticUrl, devicePixelRatio: keys.Device.devicePixelRatio,
}

export interface ImageComponentProps extends ImageProps {
  containerId?: string
  /** The picture is laid out by what its root's attributes say. */
  autoLayout?: boolean
  /** The page element does that, as soon as it has a size. */
  quvImageLayout?: boolean
  renderType?: string
  hasBgScrollEffect?: boolean
}

const presence = (isSo: unknown): Presence => (isSo ? 'true' : '')

/** The tag of the root, and what the page element or the layout reads from it. */
export function layoutProps(props: ImageComponentProps): Record<string, unknown> {
  const { imageData, displayMode, alignType, containerId, autoLayout, quvImageLayout, renderType } = props
  const isPageElement = Boolean(quvImageLayout) && renderType === 'fesk'
  if (!isPageElement && !autoLayout) return { tagName: 'div' }
  const { uri, width, height, name, crop, focalPoint, quality, upscaleMethod, devicePixelRatio, opacity } = imageData
  const shown = { uri, width, height, name, crop, focalPoint, quality, upscaleMethod, devicePixelRatio, opacity, displayMode }
  const info: ImageInfo = { imageData: shown, containerId, alignType, displayMode }
  return {
    tagName: isPageElement ? 'quv-image' : 'div',
    'data-image-info': JSON.stringify(info),
    'data-has-bg-scroll-effect': presence(props.hasBgScrollEffect),
    'data-is-svg': drawsSvg(props) satisfies Flag,
  }
}

const rootStyles = ['visibility', 'transform', 'width', 'height', 'position'] as const
/** The rest of the style travels as text: whoever lays the picture out writes it together with the place. */
const declarationsOf = (style: Readonly<Record<string, unknown>>): string =>
  Object.entries(style)
    .filter(([name, value]) => typeof value === 'string' && value && !['visibility', 'transform', 'width', 'height'].includes(name))
    .map(([name, value]) => `${name.replace(/[A-Z]/g, letter => `-${letter.toLowerCase()}`)}:${value}`)
    .join(';')

const notEvents = ['onImageUnmount', 'onComponentWillUpdate']
const isForRoot = (name: string): boolean => /^(?:data-|aria-|on[A-Z])/.test(name) && !notEvents.includes(name)

export const Image = defineComponent({
  displayName: 'Image',
  statics: { compType: 'core.components.Image' },
  mixins: [skinBasedComp],
  propTypes: { ...imagePropTypes, onImageUnmount: keys.Images.onImageUnmount, isExperimentOpen: keys.isExperimentOpen },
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

  /** Nobody knows the size of a picture from elsewhere before it has loaded. */
  keepNaturalSize() {
    const { imageData, setCompData } = this.props
    if (!setCompData || !isExternalImage(imageData.uri)) return
    const { naturalWidth: width = 0, naturalHeight: height = 0 } = this.refs[''].querySelector('img') ?? {}
    if (height && (width !== imageData.width || height !== imageData.height)) setCompData({ width, height })
  },

  getSkinProperties() {
    const props = this.props as unknown as ImageComponentProps & Readonly<Record<string, any>>
    const { id, imageData, containerWidth, containerHeight, shouldRenderSrc, onMouseEnter, onTouchStart, setCompData } = props
    const style: Record<string, any> = props.style ?? {}
    const opacity = style['opacity'] ?? imageData.opacity
    const layout = layoutProps(props)
    const isLaidOut = 'data-image-info' in layout
    return {
      '': {
        'data-style': declarationsOf(style),
        'data-has-bg-scroll-effect': presence(props.hasBgScrollEffect),
        ...Object.fromEntries(Object.entries(props).filter(([name]) => isForRoot(name))),
        ...layout,
        ...(isLaidOut && {
          'data-style': props['data-style'],
          'data-image-zoomed': props.isImageZoomed,
          'data-has-ssr-src': presence(shouldRenderSrc),
          'data-is-svg-mask': hasMask(props),
        }),
        ...(onMouseEnter && { onMouseEnter: () => onMouseEnter(id) }),
        ...(onTouchStart && { onTouchStart: () => onTouchStart(id) }),
        ...(setCompData && { onLoadCapture: this.keepNaturalSize }),
        style: {
          // Elements of our own are inline, and would have no size.
          ...(layout['tagName'] === 'quv-image' && { display: 'block' }),
          width: containerWidth,
          height: containerHeight,
          ...(shouldRenderSrc && { top: 0, left: 0 }),
          ...Object.fromEntries(rootStyles.flatMap(name => (name in style ? [[name, style[name]]] : []))),
          ...(typeof opacity === 'number' && { opacity }),
        },
        addChildren: getImageComponents(props),
      },
    }
  },
})

// The photo: a picture in a frame. It can be a link, be cut to a shape, and be zoomed in place.
import {
  type ComponentDefinition,
  componentClass,
  defineComponent,
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  keys,
  skinBasedComp,
  skinInfoMixin,
  timeoutsMixin,
} from '../../componentsCore'
import { type FittingType, getContainerSize, type Size, shownSize } from '../../helpers/pictures'
import { patiently } from '../../helpers/visitor/patience'
import type { DataItem } from '../../page/records'
import { Image } from './Image'
import type { PointerPosition } from './ZoomedImage'

/** The strict modes differ from the plain ones only in the layout. */
const fittingOf = (mode = 'fill'): FittingType => mode.replace('Strict', '') as FittingType

const sides = ['contentPaddingLeft', 'contentPaddingRight', 'contentPaddingTop', 'contentPaddingBottom'] as const
const wholeNumber = (value: unknown): number => Number.parseInt(String(value), 10) || 0

const SMALLEST = 16
const inside = (length: string | number | undefined, padding: number): number =>
  typeof length === 'number' && length > padding ? length - padding : SMALLEST

/** The photo zooms out when the pointer has been away for so many milliseconds. */
const AWAY = 1200

interface LinkSize {
  width?: number | undefined
  height?: number | string
}
interface Zoom {
  /** The component with the large picture. Its code is loaded with the first click. */
  zoomedImage?: ComponentDefinition | undefined
  clickPosition?: PointerPosition
  placeholder?: string
}

export const WPhoto = defineComponent({
  displayName: 'WPhoto',
  statics: { compType: 'wysiwyg.viewer.components.WPhoto' },
  mixins: [skinBasedComp, skinInfoMixin, timeoutsMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(Image),
    compData: keys.Component.compData,
    compProp: keys.Component.compProp,
    link: keys.WPhoto.Link,
    svgString: keys.VectorImage.svgStringFromCropData,
    shouldRenderSrc: keys.Media.shouldRenderSrc,
    imageUrlPreMeasureParams: keys.Media.imageUrlPreMeasureParams,
    isResponsive: keys.RendererModel.isResponsive,
    setCompData: keys.DAL.setCompData,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.ClipArtSkin',
  getInitialState: (): Zoom => ({}),

  getSkinProperties() {
    const { compProp = {}, isResponsive, style } = this.props
    const compData = this.pictureData()
    const { displayMode, overrideCrop, onClickBehavior } = compProp
    const place = isResponsive ? { root: { style }, link: {}, box: {} } : this.placeOf()
    const { width = 0, height = 0 } = place.box
    const shown = shownSize(compData as object)
    const isZoomable = onClickBehavior === 'zoomAndPanMode' && shown.width! >= width && shown.height! >= height
    return {
      '': {
        title: compData.title,
        'data-is-responsive': Boolean(isResponsive),
        'data-display-mode': displayMode,
        'data-override-crop': overrideCrop && JSON.stringify(overrideCrop),
        ...place.root,
        ...(isZoomable && this.zoomHandlers()),
      },
      link: this.linkProps(place.link),
      img: this.picture(place.box, isZoomable),
    }
  },

  /** The picture's data, with the crop that counts here. A deleted picture has no more than that. */
  pictureData(): Partial<DataItem> {
    const { compData, compProp } = this.props
    return { ...compData, crop: compProp?.overrideCrop ?? compData?.['crop'] }
  },

  /** The size of the picture inside the frame, and the size of the photo with the frame around it. */
  placeOf(): { root: Record<string, unknown>; link: LinkSize; box: Partial<Size> } {
    const params = this.getParams(sides)
    const paddings = sides.map(side => wholeNumber(params[side]?.value) + wholeNumber(this.getFromExports(side)))
    const [left = 0, right = 0, top = 0, bottom = 0] = paddings
    const [horizontal, vertical] = [left + right, top + bottom]
    const box = this.pictureBox(horizontal, vertical)
    const { width, height = 0, exactHeight = height } = box
    return {
      box,
      // Of a height that isn't known yet, the frame takes its part.
      link: { width, height: height || `calc(100% - ${vertical}px)` },
      root: {
        'data-content-padding-horizontal': horizontal,
        'data-content-padding-vertical': vertical,
        'data-exact-height': exactHeight + vertical,
        style: { ...(width && { width: width + horizontal }), ...(height && { height: height + vertical }) },
      },
    }
  },
  /**
   * The size of the picture. If a side depends on the window it has no number yet, and the layout fits the picture
   * later.
   */
  pictureBox(horizontal: number, vertical: number): Partial<Size> & { exactHeight?: number } {
    const { style = {}, compProp, isHorizontallyDocked, structure } = this.props
    const compData = this.pictureData()
    const [width, height] = [inside(style.width, horizontal), inside(style.height, vertical)]
    // A photo that keeps its shape grows with the window.
    const keepsShape = isHorizontallyDocked && structure?.layout?.aspectRatio
    const isHeightOpen = typeof style.height === 'string' || Boolean(keepsShape)
    if (isHorizontallyDocked || typeof style.width === 'string') return isHeightOpen ? {} : { height }
    if (isHeightOpen) return { width }
    const picture = { width: compData.width, height: compData.height }
    return getContainerSize({ width, height }, picture, fittingOf(compProp?.displayMode))
  },

  linkProps({ width, height }: LinkSize): Record<string, unknown> {
    const { link, compProp } = this.props
    const { effectType = 'none' } = compProp?.filterEffect ?? {}
    const style = { width, height, ...(effectType !== 'none' && { transform: 'translateZ(0)' }) }
    return link?.href ? { ...link, style: { cursor: 'pointer', ...style } } : { parentConst: 'div', style }
  },

  picture({ width, height }: Partial<Size>, isZoomable: boolean): Record<string, unknown> {
    const { props, state } = this
    const { id, styleId, compProp = {}, svgString } = props
    const imageData = this.pictureData()
    const { filterEffect, displayMode } = compProp
    const definition: ComponentDefinition = (isZoomable && state.zoomedImage) || Image
    const isInZoom = definition !== Image
    const component = componentClass(definition)
    const { clickPosition: initialClickPosition, placeholder } = state
    return {
      ...getChildDorvoTypes(component, props),
      ...getChildStyleDataFromSkinPart('img', this.getSkinExports(), styleId),
      parentConst: component,
      className: isZoomable && this.classSet({ zoomedin: isInZoom, zoomedout: !isInZoom }),
      structure: { componentType: definition.statics!.compType },
      containerId: id,
      containerWidth: width,
      containerHeight: height,
      displayMode: fittingOf(displayMode),
      imageData,
      maskData: { svgString, flip: imageData['crop']?.flip },
      filterEffect,
      shouldRenderSrc: props.shouldRenderSrc,
      imageUrlPreMeasureParams: props.imageUrlPreMeasureParams,
      ...(isInZoom ? { initialClickPosition, placeholder } : { setCompData: this.setPictureData }),
    }
  },
  setPictureData(data: object) {
    this.props.setCompData?.(this.props.id, data)
  },

  zoomHandlers(): Record<string, unknown> {
    if (!this.state.zoomedImage) return { onClick: this.zoomIn }
    return {
      onClick: this.zoomOut,
      onMouseLeave: this.zoomOutLater,
      onMouseEnter: () => this.clearTimeoutNamed('away'),
    }
  },
  /** Fingers don't rest beside a photo: browsers say that they left when a tap replaces the picture. */
  zoomOutLater() {
    if (matchMedia('(hover: hover)').matches) this.setTimeoutNamed('away', this.zoomOut, AWAY)
  },
  async zoomIn({ clientX, clientY }: PointerPosition) {
    const { ZoomedImage: zoomedImage } = await patiently(window, () => import('./ZoomedImage'), { isMissed: true })
    this.registerReLayout()
    // The small picture is shown until the large one has loaded.
    const placeholder = this.refs['']?.querySelector('img')?.currentSrc
    this.setState({ zoomedImage, clickPosition: { clientX, clientY }, placeholder }, () => {
      // The pointer may have left while the code was loading.
      if (!this.refs['']?.matches(':hover')) this.zoomOutLater()
    })
  },
  zoomOut() {
    this.clearTimeoutNamed('away')
    this.registerReLayout()
    this.setState({ zoomedImage: undefined })
  },
})

export const ClipArt: ComponentDefinition = { ...WPhoto, displayName: 'ClipArt' }

// A framed picture. It can be a link, be cut by a shape, and be zoomed in its place.
import {
  componentClass, defineComponent, getChildDorvoTypes, getChildStyleDataFromSkinPart, getDorvoTypesByDefinition, keys, skinBasedComp, skinInfoMixin,
  timeoutsMixin, type ComponentDefinition,
} from '../../componentsCore'
import { getContainerSize, type FittingType, type Size } from '../../image-client'
import { Image } from './Image'
import { ZoomedImage, type PointerPosition } from './ZoomedImage'

/** Some modes have a strict form that only the layout tells apart. */
const strictModes: Readonly<Record<string, FittingType>> = { fitWidthStrict: 'fitWidth', fitHeightStrict: 'fitHeight' }
const fittingOf = (mode = 'fill'): FittingType => strictModes[mode] ?? (mode as FittingType)

const SMALLEST_BOX = 16
const wholeNumber = (value: unknown): number => Number.parseInt(String(value), 10) || 0
const inside = (length: number | undefined, padding: number): number => (length && length > padding ? length - padding : SMALLEST_BOX)

/** How long the pointer may be away before the photo zooms out. */
const AWAY = 1200

export const WPhoto = defineComponent({
  displayName: 'WPhoto',
  statics: { compType: 'wysiwyg.viewer.components.WPhoto' },
  mixins: [skinBasedComp, skinInfoMixin, timeoutsMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(ZoomedImage), ...getDorvoTypesByDefinition(Image),
    compData: keys.Component.compData, compProp: keys.Component.compProp, link: keys.WPhoto.Link, shouldRenderSrc: keys.Media.shouldRenderSrc,
    imageUrlPreMeasureParams: keys.Media.imageUrlPreMeasureParams, svgString: keys.VectorImage.svgStringFromCropData,
    isResponsive: keys.RendererModel.isResponsive, setCompData: keys.DAL.setCompData,
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.photo.DefaultPhoto',
  getInitialState: () => ({ isInZoom: false }),

  getSkinProperties() {
    const { compData, compProp = {}, isResponsive, disableImageAutoLayout, style } = this.props
    const { displayMode, overrideCrop, onClickBehavior } = compProp
    const root = {
      title: compData.title,
      'data-is-responsive': Boolean(isResponsive),
      'data-display-mode': displayMode,
      'data-override-crop': overrideCrop && JSON.stringify(overrideCrop),
    }
    const isZoomable = onClickBehavior === 'zoomAndPanMode'
    if (isResponsive) return { '': { ...root, style, ...(isZoomable && this.zoomHandlers()) }, link: this.linkProps(), img: this.picture(isZoomable) }

    const [horizontal, vertical] = this.paddings()
    const box = this.pictureBox(horizontal, vertical)
    const isLargeEnough = compData.width >= (box.width ?? 0) && compData.height >= (box.height ?? 0)
    return {
      '': {
        ...root,
        'data-content-padding-horizontal': horizontal,
        'data-content-padding-vertical': vertical,
        'data-exact-height': (box.exactHeight ?? box.height ?? 0) + vertical,
        'data-disable-image-auto-layout': disableImageAutoLayout && 'true',
        style: { ...(box.width && { width: box.width + horizontal }), ...(box.height && { height: box.height + vertical }) },
        ...(isZoomable && isLargeEnough && this.zoomHandlers()),
      },
      link: this.linkProps(box),
      img: this.picture(isZoomable && isLargeEnough, box),
    }
  },

  /** What the frame takes, from side to side and from top to bottom. */
  paddings(): [horizontal: number, vertical: number] {
    const sides = ['contentPaddingLeft', 'contentPaddingRight', 'contentPaddingTop', 'contentPaddingBottom']
    const params = this.getParams(sides)
    const [left = 0, right = 0, top = 0, bottom = 0] = sides.map(side => wholeNumber(params[side]?.value) + wholeNumber(this.getFromExports(side)))
    return [left + right, top + bottom]
  },

  /** A side that follows the window has no number. The layout fits the picture there. */
  pictureBox(horizontal: number, vertical: number): Partial<Size> & { exactHeight?: number } {
    const { style = {}, compData, compProp } = this.props
    const [width, height] = [inside(style.width, horizontal), inside(style.height, vertical)]
    if (typeof style.width === 'string') return { height }
    if (typeof style.height === 'string') return { width }
    return getContainerSize({ width, height }, compData, fittingOf(compProp?.displayMode))
  },

  linkProps({ width, height }: Partial<Size> = {}): Record<string, unknown> {
    const { link, compProp } = this.props
    const effect = compProp?.filterEffect?.effectType
    const style = { width, height, ...(effect && effect !== 'none' && { transform: 'translateZ(0)' }) }
    return link?.href ? { ...link, style: { cursor: 'pointer', ...style } } : { parentConst: 'div', style }
  },

  picture(isZoomable: boolean, { width, height }: Partial<Size> = {}): Record<string, unknown> {
    const { props, state } = this
    const { id, styleId, compData, compProp = {}, svgString, disableImageAutoLayout, shouldRenderSrc, imageUrlPreMeasureParams } = props
    const { overrideCrop, filterEffect, displayMode } = compProp
    const isInZoom = isZoomable && state.isInZoom
    const definition: ComponentDefinition = isInZoom ? ZoomedImage : Image
    const component = componentClass(definition)
    const imageData = overrideCrop ? { ...compData, crop: overrideCrop } : compData
    return {
      ...getChildDorvoTypes(component, props),
      ...getChildStyleDataFromSkinPart('img', this.getSkinExports(), styleId ?? ''),
      parentConst: component,
      className: isZoomable ? this.classSet({ zoomedin: isInZoom, zoomedout: !isInZoom }) : undefined,
      structure: { componentType: definition.statics!.compType },
      autoLayout: !disableImageAutoLayout,
      quvImageLayout: !disableImageAutoLayout,
      containerId: id,
      containerWidth: width,
      containerHeight: height,
      displayMode: fittingOf(displayMode),
      maskData: { svgString, flip: imageData.crop?.flip },
      imageData, filterEffect, shouldRenderSrc, imageUrlPreMeasureParams,
      ...(isInZoom ? { initialClickPosition: state.clickPosition, placeholder: state.placeholder } : { setCompData: this.setPictureData }),
    }
  },
  setPictureData(data: object) {
    this.props.setCompData?.(this.props.id, data)
  },

  zoomHandlers(): Record<string, unknown> {
    if (!this.state.isInZoom) return { onClick: this.zoomIn }
    return {
      onClick: this.zoomOut,
      onMouseLeave: () => this.setTimeoutNamed('away', this.zoomOut, AWAY),
      onMouseEnter: () => this.clearTimeoutNamed('away'),
    }
  },
  zoomIn({ clientX, clientY }: PointerPosition) {
    this.registerReLayout()
    // The small picture stands in until the large one has arrived.
    const placeholder = this.refs['']?.querySelector('img')?.currentSrc
    this.setState({ isInZoom: true, clickPosition: { clientX, clientY }, placeholder })
  },
  zoomOut() {
    this.clearTimeoutNamed('away')
    this.registerReLayout()
    this.setState({ isInZoom: false })
  },
})

export const ClipArt: ComponentDefinition = { ...WPhoto, displayName: 'ClipArt' }

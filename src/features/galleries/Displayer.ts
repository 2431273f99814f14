// One item of a gallery: the framed picture, its texts, and a layer that handles clicks.
import { createElement, type VNode } from 'preact'
import { Image } from '../../components/media/Image'
import {
  componentClass,
  defineComponent,
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  keyboardInteractions,
  keys,
  skinBasedComp,
  skinInfoMixin,
  timeoutsMixin,
} from '../../componentsCore'
import { type Frame, getContainerSize, type ImageWrapperSize, wrapperStyle } from './geometry'
import { clickActionOf, coverStyle, type GalleryItem, itemLink, noDrag, reportItemClick } from './items'

const alignments: Readonly<Record<string, string>> = { left: 'alignLeft', center: 'alignCenter', right: 'alignRight' }
const schema = 'https://schema.org/ImageObject'

/** Keeps the line breaks of the text. */
function lines(text = ''): string | (string | VNode)[] {
  const all = text.split(/\r\n|\r|\n/)
  return all.length > 1 ? all.flatMap((line, at) => (at ? [createElement('br', null), line] : [line])) : text
}

export const Displayer = defineComponent({
  displayName: 'Displayer',
  statics: { compType: 'wysiwyg.viewer.components.Displayer' },
  mixins: [skinBasedComp, skinInfoMixin, timeoutsMixin],
  propTypes: {
    ...getDorvoTypesByDefinition(Image),
    rootNavigationInfo: keys.Component.rootNavigationInfo,
    linkRenderInfo: keys.Link.renderInfo,
    isResponsive: keys.RendererModel.isResponsive,
    shouldRenderSrc: keys.Media.shouldRenderSrc,
    zoomItem: keys.NonPageItemZoom.zoom,
  },
  given: {} as {
    imageIndex: number
    imageWrapperSize: ImageWrapperSize
    heightDiff: number
    areTextsCut?: boolean
    widthDiff: number
    bottomGap?: number
    galleryId: string
    galleryDataId: string
    isSelected?: boolean
    /** Whether this is the repetition of an item in an endless row. It is hidden from screen readers. */
    isCopy?: boolean
    showPanelState?: string
    onClick?(event: object): void
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.displayers.DetailedDisplayerSkin',
  getInitialState: () => ({ $showPanel: 'defaultPanelState', $transitionPhase: 'noTransition', $general: 'normal' }),

  componentDidMount() {
    this.setTimeout(() => this.setPanelState(this.props.showPanelState ?? 'notShowPanel'), 0)
  },
  setPanelState($showPanel: string) {
    this.setState({ $showPanel })
  },
  getPanelState(): string {
    return this.state.$showPanel
  },
  setTransitionPhase($transitionPhase: string) {
    this.setState({ $transitionPhase })
  },

  getTransformedCssStates() {
    const { isMobileView, isSelected, compProp } = this.props
    const { alignText, imageMode = 'clipImage' } = compProp ?? {}
    return {
      ...this.state,
      $displayDevice: isMobileView ? 'mobileView' : 'desktopView',
      ...(alignText && { $textAlignmentState: alignments[alignText] ?? 'alignLeft' }),
      $selected: isSelected ? 'selected' : 'unselected',
      $scaling: imageMode,
      $linkableComponent: this.item().link ? 'link' : 'noLink',
    }
  },

  item(): GalleryItem {
    return this.props.compData as GalleryItem
  },
  frame(): Frame {
    const side = (name: string): number => this.getSumParamValue(`imageWrapper${name}`, this.skinName())
    return { top: side('Top'), right: side('Right'), bottom: side('Bottom'), left: side('Left') }
  },

  getSkinProperties() {
    const { props } = this
    const { compProp, imageWrapperSize } = props
    const { title, description } = this.item()
    const textAlign = compProp?.alignText ?? 'left'
    return {
      '': this.rootProps(),
      imageWrapper: { style: wrapperStyle(imageWrapperSize) },
      title: { dir: 'auto', children: title ?? '', 'aria-hidden': true, style: { textAlign }, itemProp: 'name' },
      description: { dir: 'auto', children: lines(description), style: { textAlign }, itemProp: 'description' },
      image: this.picture(),
      panel: {
        style: {
          // Some skins have their texts over the click layer. There, a click on them counts for that layer, too.
          ...(this.cursor() === 'pointer' && { pointerEvents: 'none' }),
          // All items reserve the same height for texts, so that these begin right below the picture.
          ...(this.getSkinExports()?.['textPadding'] !== undefined && {
            boxSizing: 'border-box',
            minHeight: props.heightDiff,
            ...(props.areTextsCut && { maxHeight: props.heightDiff, overflow: 'hidden' }),
          }),
        },
      },
      zoom: { style: { cursor: this.cursor() } },
      link: this.clickLayer(),
    }
  },

  rootProps(): Record<string, unknown> {
    const { props } = this
    const { width, height, uri } = this.item()
    const { top, right, bottom, left } = this.frame()
    return {
      onClick: props.onClick,
      onMouseEnter: () => this.setState({ $general: 'rollover' }),
      onMouseLeave: () => this.setState({ $general: 'normal' }),
      onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
      'aria-hidden': props.isCopy || undefined,
      'data-image-index': props.imageIndex,
      'data-displayer-width': width,
      'data-displayer-height': height,
      'data-displayer-uri': uri,
      'data-height-diff': props.heightDiff,
      'data-width-diff': props.widthDiff,
      'data-bottom-gap': props.bottomGap ?? 0,
      'data-image-wrapper-right': right,
      'data-image-wrapper-left': left,
      'data-image-wrapper-top': top,
      'data-image-wrapper-bottom': bottom,
      'data-margin-to-container': Number(this.getFromExports('addMarginToContainer')) || 0,
      'data-is-responsive': Boolean(props.isResponsive),
      itemScope: true,
      itemType: schema,
      // On responsive sites, components get none of their places from the site. This one comes from the gallery.
      style: props.style,
    }
  },

  picture(): Record<string, unknown> {
    const { props } = this
    const { id, styleId, imageWrapperSize } = props
    const item = this.item()
    const image = componentClass(Image)
    const box = getContainerSize(imageWrapperSize, this.frame(), Boolean(this.getFromExports('addMarginToContainer')))
    return {
      ...getChildDorvoTypes(image, props),
      ...getChildStyleDataFromSkinPart('image', this.getSkinExports(), styleId),
      parentConst: image,
      structure: { componentType: Image.statics!.compType },
      containerId: `${id}imageWrapper`,
      describedById: item.description ? `${id}description` : undefined,
      imageData: { itemProp: 'contentUrl', ...item, alt: item.title || item.alt },
      displayMode: 'fill',
      shouldRenderSrc: props.shouldRenderSrc && !props.isCopy,
      style: { position: 'relative', overflow: 'hidden' },
      containerWidth: Math.round(box.width),
      containerHeight: box.height,
    }
  },

  cursor(): string {
    const action = clickActionOf(this.props.compProp)
    return action === 'zoomMode' || (action === 'goToLink' && this.item().link) ? 'pointer' : 'default'
  },
  clickLayer(): Record<string, unknown> {
    const { props } = this
    const { galleryId, galleryDataId, isCopy } = props
    const item = this.item()
    const action = clickActionOf(props.compProp)
    const layer = {
      ...noDrag,
      'data-page-item-context': galleryDataId,
      'data-gallery-id': galleryId,
      style: coverStyle(this.cursor()),
      ...(isCopy && { tabIndex: -1 }),
    }
    if (action === 'zoomMode' && item.galleryData) {
      return {
        ...layer,
        role: 'button',
        tabIndex: isCopy ? -1 : 0,
        onClick: () => props.zoomItem?.(item, item.galleryData),
      }
    }
    const link = itemLink(item, action, props)
    // In most looks the texts stand in the link, and screen readers read nothing there but its label.
    const label = [item.title || item.alt, item.description].filter(Boolean).join(', ')
    if (link) return { 'aria-label': label || undefined, ...layer, ...link }
    return { ...layer, ...(action === 'disabled' && { parentConst: 'div' }), onClick: this.reportClick }
  },
  reportClick(event: Event) {
    const { galleryId, imageIndex } = this.props
    reportItemClick(this.props, galleryId, this.item(), imageIndex)
    event.preventDefault()
  },
})

// An open picture with its title, description and link.
import { createElement } from 'preact'
import { Image } from '../../components/media/Image'
import { getImageTransformAttributes, type ImageProps } from '../../components/media/imageElements'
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
import type { DataItem } from '../../page/records'
import type { ZoomSizes } from './sizes'
import type { ZoomProps } from './zoomProps'

/**
 * A mobile device wins over a tablet. The first is a plain value, while the second is a function
 * that may be absent, in which case the word is 'desktop'.
 */
export const deviceWord = ({ isMobileDevice, isTabletDevice }: Readonly<Record<string, any>>): string =>
  isMobileDevice ? 'mobile' : isTabletDevice?.() ? 'tablet' : 'desktop'

const QUALITY = 90

/**
 * Sizes come in from the parent and the measured height of the texts goes back to it through
 * onTextHeight. The parent then computes new sizes, which can change the width of the texts and so
 * their height. This settles because the parent sets its state only when the height differs.
 */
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
    /** The pictures one step away. */
    neighbours: readonly DataItem[]
    sizesOf(item: DataItem, textHeight: number): ZoomSizes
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
  // Gives 0 when the item has no texts, because the panel is then removed and has no ref.
  measureTexts() {
    this.props.onTextHeight(this.refs['panel']?.offsetHeight ?? 0)
  },

  /** Requests the pictures one step away in just the size in which they will be shown. */
  loadNeighbours() {
    for (const item of this.props.neighbours) {
      const textHeight = this.textHeightOf(item)
      // Compared with undefined, since 0 is a valid height: a picture without texts is still
      // requested.
      if (textHeight === undefined) continue
      // Goes through the same pictureProps as the shown picture. Other settings would give another
      // address, and the browser would have to fetch the picture again.
      const { uri } = getImageTransformAttributes(this.pictureProps(item, this.props.sizesOf(item, textHeight)))
      if (uri) new window.Image().src = uri
    }
  },
  /** The height of another picture's texts, unless it has a kind of text that this one lacks. */
  textHeightOf(item: DataItem): number | undefined {
    const texts = { title: item['title'], description: item['description'], link: this.linkText(item) }
    const names = Object.keys(texts) as (keyof typeof texts)[]
    // The copy below can only fill parts that exist now. If this item has no description but the
    // other has one, there is nothing to measure it with.
    if (names.some(name => texts[name] && !this.refs[name])) return undefined
    // Must come before the copy: with no texts on either item there is no panel to clone. Past
    // this line some text has its part on the page, and therefore the panel exists.
    if (!names.some(name => texts[name])) return 0
    const panel: HTMLElement = this.refs['panel'].cloneNode(true)
    for (const name of names) {
      // Searched by the end of the id, and only within the copy, as the original has the same ids.
      const part = panel.querySelector(`[id$="${name}"]`)
      if (texts[name]) part!.textContent = String(texts[name])
      else part?.remove()
    }
    // An element outside the document has a height of 0. Beside the original the copy is laid out
    // under the same parent, and it is removed before the browser can paint it.
    this.refs['panel'].after(panel)
    const { offsetHeight } = panel
    panel.remove()
    return offsetHeight
  },
  linkText(item: DataItem): string | undefined {
    const { zoom } = this.props
    // Without an address there is no text, which matches the condition for the link part in
    // getSkinProperties.
    return zoom.linkOf(item)?.href && zoom.linkText()
  },

  getSkinProperties() {
    const { compData: item, sizes, zoom, onPictureClick } = this.props
    const link = zoom.linkOf(item)
    const hasTexts = Boolean(item['title'] || item['description'] || link?.href)
    // With flow-root the margins of the texts stay inside the panel, so the measured offsetHeight
    // includes them.
    const panelStyle = { display: 'flow-root', position: 'relative', width: sizes.textWidth, margin: '0 auto' }
    return {
      '': {
        itemScope: true,
        itemType: 'https://schema.org/ImageObject',
        // Who clicks through wide pictures goes on where a narrow one with a text leaves room beside it.
        onClick: (event: Event) => event.target === event.currentTarget && onPictureClick(event),
      },
      image: {
        style: { width: sizes.picture.width, height: sizes.picture.height, margin: '0 auto', cursor: 'pointer' },
        onClick: onPictureClick,
        onLoadCapture: this.loadNeighbours,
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
    const { compData: item, sizes } = this.props
    // The key gives each item an image element of its own, so the old picture isn't reused for the
    // next one.
    return createElement(componentClass(Image), { key: item.id, ...this.pictureProps(item, sizes) } as object)
  },
  // The item and sizes are arguments, not read from the props, because loadNeighbours also calls
  // this for pictures that aren't shown yet.
  pictureProps(item: DataItem, { picture }: ZoomSizes): ImageProps {
    const { props } = this
    const { id, styleId } = props
    // Spread first, so the item's other quality settings survive while its own quality number
    // gives way to 90.
    const quality = { ...(item['quality'] as object | undefined), quality: QUALITY }
    return {
      ...getChildDorvoTypes(componentClass(Image), props),
      ...getChildStyleDataFromSkinPart('image', this.getSkinExports(), styleId),
      id: `${id}image`,
      structure: {},
      // The page element reads the quality here.
      imageData: { ...item, quality, alt: item['alt'] || item['title'], itemProp: 'contentUrl' },
      containerWidth: picture.width,
      containerHeight: picture.height,
      displayMode: 'full',
      shouldRenderSrc: true,
      filterEffect: props.compProp?.filterEffect,
      describedById: item['description'] && `${id}description`,
    } as object as ImageProps
  },
})

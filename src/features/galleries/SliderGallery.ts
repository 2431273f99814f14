// A row of pictures that slides while the pointer is at one of its ends. For visitors who prefer less motion, a click
// there shows the next pictures at once.
import type { VNode } from 'preact'
import {
  compStateMixin,
  defineComponent,
  gesturesMixin,
  keyboardInteractions,
  keys,
  timeoutsMixin,
} from '../../componentsCore'
import { numberIn } from './differences'
import { displayersMixin, type SizedItem } from './displayers'
import { numberOf } from './galleryBox'
import { Glide, glideSpeed, type Way } from './glide'
import { type GalleryItem, itemsOf } from './items'

const GAP = 20
/** Milliseconds for which the row slides after a touch or a key. */
const TOUCHED = 2000

interface SliderProperties {
  margin?: unknown
  loop?: boolean
  maxSpeed?: number
  imageMode?: string
  aspectRatio?: number
  selectedItemIndex?: number
}
interface Strip {
  items: readonly GalleryItem[]
  sizes: readonly SizedItem[]
  gap: number
  isOverflowing: boolean
}
type Side = 'left' | 'right'

export const SliderGallery = defineComponent({
  displayName: 'SliderGallery',
  statics: {
    compType: 'wysiwyg.viewer.components.SliderGallery',
    behaviors: { nextSlide: { methodName: 'next' }, prevSlide: { methodName: 'prev' } },
  },
  mixins: [
    displayersMixin,
    gesturesMixin,
    timeoutsMixin,
    compStateMixin(({ currentIndex }: { currentIndex: number }) => ({ currentIndex })),
  ],
  propTypes: {
    windowTouchEvents: keys.SiteAspects.windowTouchEvents,
    isTabletDevice: keys.Device.isTabletDevice,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
    dimensions: keys.Component.dimensions,
    getSliderGalleryMeasures: keys.__DangerousDorvoTypes.getSliderGalleryMeasures,
    prefersReducedMotion: keys.Accessibility.prefersReducedMotion,
    places: keys.SliderGallery.places,
  },
  given: {} as { onImageSelected?(event: object, more?: unknown): void },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.galleryslider.SliderGalleryDefaultSkin',
  members: {} as { glide?: Glide | undefined },
  getInitialState(): { currentIndex: number; wasOverflowing?: boolean | undefined } {
    // The server doesn't know how wide the window is. Its markup is adopted only if the first render has the same
    // pictures.
    const drawnEnd = globalThis.document?.getElementById(`${this.props.id}swipeLeftHitArea`)
    return {
      currentIndex: this.props.compProp?.['selectedItemIndex'] || 0,
      wasOverflowing: drawnEnd?.hasAttribute('role'),
    }
  },

  componentDidMount() {
    if (this.state.wasOverflowing !== undefined) this.setState({ wasOverflowing: undefined })
    this.props.windowTouchEvents?.registerToWindowTouchEvent('touchStart', this)
    // A visitor who comes back from the page of a picture finds the row as he has left it.
    const place = this.props.places?.get(this.props.id)
    if (place) this.gliding().show(place.way, place.offset)
  },
  /** On responsive sites no layout runs. On others, only the layout knows how long the row has become. */
  componentDidUpdate() {
    this.keepWithin()
  },
  componentDidLayout() {
    this.keepWithin()
  },
  componentWillUnmount() {
    this.props.windowTouchEvents?.unregisterFromWindowTouchEvent('touchStart', this)
    if (this.glide) this.props.places?.set(this.props.id, this.glide.standing)
    this.glide?.clear()
  },

  getTransformedCssStates() {
    return {
      $mobile: this.isTouched() ? 'mobile' : 'notMobile',
      $displayDevice: this.props.isMobileView ? 'mobileView' : 'desktopView',
    }
  },
  isTouched(): boolean {
    return Boolean(this.props.isMobileDevice || this.props.isTabletDevice?.())
  },
  properties(): SliderProperties {
    return this.props.compProp ?? {}
  },

  /** The size of the items, and whether they fit into the gallery. */
  strip(): Strip {
    const { compData, style, dimensions } = this.props
    const { margin, aspectRatio } = this.properties()
    const exported = this.getSkinExports()
    const gap = typeof margin === 'number' ? margin : GAP
    const { width, height } = { ...style, ...dimensions, ...this.state.box } as Record<string, unknown>
    const itemHeight = Math.floor(numberOf(height) + Math.abs(numberIn(exported, 'itemContainerAdditionalHeight')))
    const box = { width: Math.floor(itemHeight * (aspectRatio || 1)), height: itemHeight }
    const items = itemsOf(compData)
    const sizes = items.map(item => this.sizesOf(item, box, false))
    const length = sizes.reduce((sum, { imageWrapperSize }) => sum + imageWrapperSize.imageWrapperWidth + gap, 0)
    const room = numberOf(width) - Math.abs(numberIn(exported, 'itemContainerTotalOffset'))
    return { items, sizes, gap, isOverflowing: this.state.wasOverflowing ?? length > room }
  },

  getSkinProperties() {
    const { id } = this.props
    const { imageMode, aspectRatio } = this.properties()
    const strip = this.strip()
    const additionalHeight = Math.abs(numberIn(this.getSkinExports(), 'itemContainerAdditionalHeight'))
    const { widthDiff, heightDiff } = this.galleryDifferences()
    return {
      '': {
        onSwipeLeft: () => this.glideAWhile('right'),
        onSwipeRight: () => this.glideAWhile('left'),
        'data-height-diff': heightDiff,
        'data-width-diff': widthDiff,
        'data-image-mode': imageMode,
        'data-aspect-ratio': aspectRatio,
        'data-bottom-gap': numberIn(this.getSkinExports(), 'bottomGap'),
        'data-additional-height': additionalHeight,
      },
      images: {
        children: this.displayers(strip),
        'data-gallery-id': id,
        onFocusCapture: this.showFocused,
        // The row begins at the side where reading begins.
        style: { insetInlineStart: 0, width: 'max-content', whiteSpace: 'nowrap' },
      },
      itemsContainer: { style: { overflow: 'hidden' } },
      swipeLeftHitArea: this.endProps('left', strip.isOverflowing),
      swipeRightHitArea: this.endProps('right', strip.isOverflowing),
    }
  },

  endProps(side: Side, isOverflowing: boolean): Record<string, unknown> {
    const glide = (): void => this.glideTo(side)
    const label = `Show pictures on the ${side}`
    return {
      'data-gallery-id': this.props.id,
      ...(!this.props.prefersReducedMotion && {
        onMouseEnter: glide,
        onMouseLeave: this.stopForMouse,
        onTouchStart: () => this.glideAWhile(side),
      }),
      ...(isOverflowing
        ? {
            role: 'button',
            tabIndex: 0,
            'aria-label':
              this.props.getTranslatedAriaLabel?.('AriaLabels', `Gallery_AriaLabel_${side}`, label) ?? label,
            onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
            onClick: this.glideByKey(side),
          }
        : { style: { visibility: 'hidden' } }),
    }
  },
  /** Handles clicks by keyboard. Those by pointer are ignored, because the row is already sliding. */
  glideByKey(side: Side) {
    return ({ detail }: MouseEvent): void => {
      if (detail && !this.props.prefersReducedMotion) return
      this.glideAWhile(side)
    }
  },
  /** No finger and no key tells when to stop, as a pointer does that leaves. */
  glideAWhile(side: Side) {
    this.glideTo(side)
    this.setTimeoutNamed(this.props.id, this.stop, TOUCHED)
  },

  /** On laptops with a touch screen, the mouse "leaves" after a tap, because it stands elsewhere. */
  stopForMouse() {
    if (!this.timeouts[this.props.id]) this.stop()
  },

  displayers({ items, sizes, gap, isOverflowing }: Strip): (VNode | null)[] {
    const isDoubled = isOverflowing && this.properties().loop
    const style = {
      display: 'inline-block',
      position: 'relative',
      verticalAlign: 'top',
      margin: 0,
      marginInlineEnd: `${gap}px`,
    }
    return (isDoubled ? [...items, ...items] : items).map((item, position) => {
      const imageIndex = position % items.length
      return this.displayer(item, sizes[imageIndex]!, {
        imageIndex,
        position,
        style,
        isSelected: imageIndex === this.state.currentIndex,
        isCopy: position >= items.length,
        onClick: (event: object, more?: unknown) => this.select(imageIndex, event, more),
      })
    })
  },

  select(itemIndex: number, event: object, more?: unknown) {
    if (itemIndex === this.state.currentIndex) return
    const payload = { itemIndex, imageData: itemsOf(this.props.compData)[itemIndex] }
    this.props.onImageSelected?.(Object.assign(Object.create(event), { type: 'imageSelected', payload }), more)
    this.setState({ currentIndex: itemIndex })
  },

  /** Slides towards the last picture. */
  next() {
    this.move(1)
  },
  prev() {
    this.move(-1)
  },
  glideTo(side: Side) {
    this.move((side === 'right') === this.isReadFromLeft() ? 1 : -1)
  },
  isReadFromLeft(): boolean {
    const root = this.refs['']
    return !root || getComputedStyle(root).direction !== 'rtl'
  },

  /** Undefined before the first layout. Where all pictures fit, its distance is 0. */
  way(): Way | undefined {
    const { id, getSliderGalleryMeasures } = this.props
    const { imagesWidth, itemsContainerWidth = 0 } = getSliderGalleryMeasures?.(id) ?? {}
    if (!imagesWidth) return undefined
    const { gap, isOverflowing } = this.strip()
    const { loop, maxSpeed } = this.properties()
    const isEndless = Boolean(loop && isOverflowing)
    // An endless row contains each picture twice.
    const beyond = isEndless ? imagesWidth / 2 : imagesWidth - gap - itemsContainerWidth
    const length = isOverflowing ? Math.max(0, beyond) : 0
    return { isEndless, distance: length * (this.isReadFromLeft() ? 1 : -1), duration: length / glideSpeed(maxSpeed) }
  },
  /** The window may have grown, or code has taken pictures away. Then the row can stand beyond its end. */
  keepWithin() {
    const way = this.glide && this.way()
    if (way) this.glide!.keepWithin(way)
  },
  move(direction: 1 | -1) {
    const way = this.way()
    if (!way?.distance) return
    if (this.props.prefersReducedMotion) return this.jump(way, direction)
    this.gliding().start(way, direction)
    if (this.isTouched()) this.setTimeoutNamed(this.props.id, this.stop, TOUCHED)
  },
  /** Moves the row by its visible width. */
  jump(way: Way, direction: 1 | -1) {
    const { itemsContainerWidth = 0 } = this.props.getSliderGalleryMeasures?.(this.props.id) ?? {}
    const gliding = this.gliding()
    gliding.show(way, gliding.offset + direction * Math.min(itemsContainerWidth, Math.abs(way.distance)))
  },
  gliding(): Glide {
    return (this.glide ??= new Glide(this.refs['images'], this.reportEnd))
  },
  stop() {
    this.clearTimeoutNamed(this.props.id)
    this.glide?.stop()
  },
  reportEnd() {
    const { currentIndex } = this.state
    this.handleAction('imageChanged', { item: itemsOf(this.props.compData)[currentIndex], imageIndex: currentIndex })
  },

  /**
   * Shows a picture that got the focus by the Tab key. The browser would scroll the container, and the row would be in
   * the wrong place.
   */
  showFocused({ target }: { target: HTMLElement }) {
    const { itemsContainer, images } = this.refs as Record<string, HTMLElement>
    const item = [...images!.children].find(child => child.contains(target))
    const way = this.way()
    if (!item || !way?.distance) return
    itemsContainer!.scrollLeft = 0
    const [box, room] = [item.getBoundingClientRect(), itemsContainer!.getBoundingClientRect()]
    const beyond = box.right > room.right ? box.right - room.right : Math.min(0, box.left - room.left)
    if (beyond) this.gliding().show(way, this.gliding().offset + beyond * (this.isReadFromLeft() ? 1 : -1))
  },

  onWindowTouchStart({ target }: { target: Element | null }) {
    const isOwn = [target, target?.parentElement].some(
      element => element?.getAttribute('data-gallery-id') === this.props.id,
    )
    if (!isOwn) this.stop()
  },
})

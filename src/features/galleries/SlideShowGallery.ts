// A gallery that shows one picture at a time. It changes by itself, by buttons and by swipes.
import type { VNode } from 'preact'
import { compStateMixin, defineComponent, gesturesMixin, keyboardInteractions } from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { announced, galleryAutoPlayMixin } from './autoPlay'
import { itemSkinOf } from './differences'
import { displayersMixin } from './displayers'
import { type GalleryItem, itemsOf, visibility } from './items'
import { shownPictureMixin } from './shownPicture'

/** How long a slide that has faded out may wait for its removal, in milliseconds. */
const REST = 200

interface State {
  /** The previous picture, which stays below the new one while that fades in. */
  leaving: number | undefined
}
/** The space beside and below the picture, where its texts are. The buttons stay on the picture. */
interface TextRoom {
  beside: number
  below: number
  /** How much lower than the gallery the lowest slide is. The buttons at the sides stand where all slides are. */
  free: number
  /** How much lower than the gallery the shown slide is. What stands in a corner of the picture follows it. */
  freeNow: number
}
/**
 * Styles for the buttons at the sides and corners of the picture, because the skin only has plain boxes. The direction
 * is fixed, or the arrows would be mirrored on pages that are read from the right.
 */
const sideButton = (side: 'left' | 'right', { beside, below, free }: TextRoom, isAtTop: boolean) => ({
  direction: 'ltr',
  position: 'absolute',
  [side]: side === 'right' ? beside : 0,
  ...(isAtTop
    ? { top: 0, height: 45, lineHeight: '40px' }
    : { top: `max(0px, 50% - ${32 + (below + free) / 2}px)`, height: 65, lineHeight: '60px' }),
  width: 45,
  fontSize: 40,
  textAlign: 'center',
})
const corner = (right: number, { beside, below, freeNow }: TextRoom) => ({
  position: 'absolute',
  bottom: below + freeNow,
  right: right + beside,
  height: 28,
  padding: '0 10px',
  lineHeight: '28px',
})

/** Whether texts on the picture may reach up to buttons in its middle. Their height is estimated from usual letters. */
function reachesMiddle(items: readonly GalleryItem[], { width, height }: Size): boolean {
  const lettersInLine = Math.max(1, (width - 110) / 8.5)
  const linesOf = (text = ''): number =>
    text
      ? text.split(/\r\n|\r|\n/).reduce((sum, line) => sum + Math.max(1, Math.ceil(line.length / lettersInLine)), 0)
      : 0
  return items.some(({ title, description }) => {
    const lines = linesOf(title) + linesOf(description)
    return lines > 0 && 20 + lines * 25 > height / 2 - 33
  })
}

export const SlideShowGallery = defineComponent({
  displayName: 'SlideShowGallery',
  statics: {
    compType: 'wysiwyg.viewer.components.SlideShowGallery',
    behaviors: { nextSlide: { methodName: 'next' }, prevSlide: { methodName: 'prev' } },
  },
  mixins: [
    displayersMixin,
    gesturesMixin,
    galleryAutoPlayMixin,
    shownPictureMixin,
    compStateMixin(({ currentIndex, $slideshow }: { currentIndex: number; $slideshow: string }) => ({
      currentIndex,
      isPlaying: $slideshow === 'autoplayOn',
    })),
  ],
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.SlideShowGallerySkin',
  getInitialState: (): State => ({ leaving: undefined }),

  getSkinProperties() {
    const { compProp, compData } = this.props
    const { length } = itemsOf(compData)
    const { widthDiff, heightDiff } = this.galleryDifferences()
    const visibleBy = (flag: string) => ({
      visibility: visibility(!compProp?.['isHidden'] && compProp?.[flag] !== false && length > 1),
    })
    const onKeyDown = keyboardInteractions.activateBySpaceOrEnterButton
    const room = this.textRoom()
    const { width, height } = this.gallerySize()
    const isAtTop =
      !room.below && !room.beside && reachesMiddle(itemsOf(compData), { width, height: height - room.free })
    const button = (label: string, onClick: () => void, sign: string, side: 'left' | 'right') => ({
      role: 'button',
      tabIndex: 0,
      'aria-label': label,
      onClick,
      onKeyDown,
      children: sign,
      style: { ...sideButton(side, room, isAtTop), ...visibleBy('showNavigation') },
    })
    const autoplay = this.autoPlayButtonProps()
    return {
      '': {
        ...this.restingProps(),
        onMouseLeave: () => void (this.isVisited = false),
        onSwipeLeft: () => this.next(),
        onSwipeRight: () => this.prev(),
        'data-height-diff': heightDiff,
        'data-width-diff': widthDiff,
        'data-image-mode': compProp?.['imageMode'],
      },
      itemsContainer: {
        ...announced(this.state.$slideshow === 'autoplayOn'),
        children: this.slides(),
        style: { position: 'absolute', inset: 0, overflow: 'hidden', isolation: 'isolate' },
      },
      buttonPrev: button(this.labelOf('Previous'), () => this.prev(), '‹', 'left'),
      buttonNext: button(this.labelOf('Next'), () => this.next(), '›', 'right'),
      counter: {
        children: `${this.state.currentIndex + 1}/${length || 1}`,
        // On a low picture it lies over a button.
        style: { ...corner(0, room), pointerEvents: 'none', ...visibleBy('showCounter') },
      },
      autoplay: {
        ...autoplay,
        onKeyDown,
        children: this.state.$slideshow === 'autoplayOn' ? '❙❙' : '▶',
        style: { ...corner(60, room), ...(autoplay['style'] as object) },
      },
    }
  },

  textRoom(): TextRoom {
    const box = this.slideBox()
    const { widthDiff, heightDiff } = this.itemDifferences(box.height)
    const frame = this.getSumParamValue('imageWrapperBottom', itemSkinOf(this.getSkinExports() ?? {}))
    const free = itemsOf(this.props.compData).map(item => box.height - this.sizesOf(item, box).displayerSize.height)
    return {
      beside: widthDiff,
      below: heightDiff || frame,
      free: Math.max(0, ...free),
      freeNow: Math.max(0, free[this.state.currentIndex] ?? 0),
    }
  },

  labelOf(name: 'Previous' | 'Next'): string {
    return this.props.getTranslatedAriaLabel?.('AriaLabels', `Gallery_AriaLabel_${name}`, name) ?? name
  },

  slideBox(): Size {
    const { widthDiff, heightDiff } = this.galleryDifferences()
    const { width, height } = this.gallerySize()
    return { width: width - widthDiff, height: height - heightDiff }
  },
  /** The shown slide, the one that fades out below it, and the next one, so that its picture loads early. */
  slides(): (VNode | null)[] {
    const items = itemsOf(this.props.compData)
    const { currentIndex, leaving } = this.state
    const box = this.slideBox()
    const shown = [leaving, this.stepFrom(currentIndex, 1), currentIndex].filter(
      index => index !== undefined && index < items.length,
    )
    return [...new Set(shown.reverse() as number[])].map(imageIndex =>
      this.displayer(items[imageIndex]!, this.sizesOf(items[imageIndex]!, box), {
        imageIndex,
        isSelected: imageIndex === currentIndex,
        showPanelState: 'showPanel',
        style: {
          position: 'absolute',
          top: 0,
          left: 0,
          zIndex: imageIndex === currentIndex ? 2 : imageIndex === leaving ? 1 : 0,
          visibility: visibility(imageIndex === currentIndex || imageIndex === leaving),
        },
      }),
    )
  },
  stepFrom(index: number, step: number): number {
    const { length } = itemsOf(this.props.compData)
    return length ? (index + step + length) % length : 0
  },

  next(done?: () => void) {
    this.show(this.stepFrom(this.state.currentIndex, 1), done)
  },
  prev(done?: () => void) {
    this.show(this.stepFrom(this.state.currentIndex, -1), done)
  },
  show(currentIndex: number, done?: () => void) {
    const { currentIndex: leaving } = this.state
    if (currentIndex === leaving) return done?.()
    this.setState({ currentIndex, leaving }, () => {
      void this.fade(leaving, currentIndex).then(done)
      this.updateAutoplayState()
      this.keepPlace(this.state)
      this.handleAction('imageChanged', { item: itemsOf(this.props.compData)[currentIndex], imageIndex: currentIndex })
    })
  },
  async fade(leaving: number, imageIndex: number) {
    const seconds = this.props.prefersReducedMotion ? 0 : (this.props.compProp?.['transDuration'] ?? 1)
    const duration = seconds * 1000
    const [left, slide] = [leaving, imageIndex].map(at => document.getElementById(`${this.props.id}displayer${at}`))
    // After quick clicks, slides that are half there would let the page shine through.
    for (const motion of [left, slide].flatMap(each => each?.getAnimations() ?? [])) motion.finish()
    // Its texts would stand below the new ones. It stays away for a moment longer, until it is removed. Without the first
    // opacity, browsers would not move both slides in step while the page is busy, and the pictures would glare.
    left?.animate(
      [{ opacity: 1 }, { opacity: 0, offset: duration / (duration + REST) }, { opacity: 0 }],
      duration + REST,
    )
    // Two pictures that fade into each other let nothing behind them shine through.
    const mixBlendMode = 'plus-lighter'
    const coming = [0, 1].map(opacity => ({ opacity, mixBlendMode }))
    await slide?.animate(coming, duration).finished.catch(() => {})
    // The covered slide is removed, because the keyboard could still reach its link.
    if (slide?.isConnected && this.state.currentIndex === imageIndex) this.setState({ leaving: undefined })
  },
})

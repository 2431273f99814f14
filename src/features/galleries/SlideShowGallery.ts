// A gallery that shows one picture at a time. It changes by itself, by buttons and by swipes.
import type { VNode } from 'preact'
import { compStateMixin, defineComponent, keyboardInteractions } from '../../componentsCore'
import { announced, galleryAutoPlayMixin } from './autoPlay'
import { displayersMixin } from './displayers'
import { itemsOf } from './items'
import { shownPictureMixin } from './shownPicture'

interface State {
  /** The previous picture, which stays below the new one while that fades in. */
  leaving: number | undefined
}
/**
 * Styles for the buttons at the sides and corners of the picture, because the skin only has plain boxes. The direction
 * is fixed, or the arrows would be mirrored on pages that are read from the right.
 */
const sideButton = (side: 'left' | 'right', below: number, isAtTop: boolean) => ({
  direction: 'ltr',
  position: 'absolute',
  [side]: 0,
  ...(isAtTop
    ? { top: 0, height: 45, lineHeight: '40px' }
    : { top: `calc(50% - ${32 + below / 2}px)`, height: 65, lineHeight: '60px' }),
  width: 45,
  fontSize: 40,
  textAlign: 'center',
})
/** On a picture of fewer pixels, a text of a few lines reaches over the middle. */
const NARROW = 400
const corner = (right: number, bottom: number) => ({
  position: 'absolute',
  bottom,
  right,
  height: 28,
  padding: '0 10px',
  lineHeight: '28px',
})

export const SlideShowGallery = defineComponent({
  displayName: 'SlideShowGallery',
  statics: {
    compType: 'wysiwyg.viewer.components.SlideShowGallery',
    behaviors: { nextSlide: { methodName: 'next' }, prevSlide: { methodName: 'prev' } },
  },
  mixins: [
    displayersMixin,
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
      visibility: !compProp?.['isHidden'] && compProp?.[flag] !== false && length > 1 ? 'visible' : 'hidden',
    })
    const onKeyDown = keyboardInteractions.activateBySpaceOrEnterButton
    // The texts are below the picture, where a long title needs the whole width.
    const below = this.itemDifferences().heightDiff
    const hasTexts = itemsOf(compData).some(({ title, description }) => title || description)
    const isAtTop = !below && hasTexts && this.gallerySize().width < NARROW
    const button = (label: string, onClick: () => void, sign: string, side: 'left' | 'right') => ({
      role: 'button',
      tabIndex: 0,
      'aria-label': label,
      onClick,
      onKeyDown,
      children: sign,
      style: { ...sideButton(side, below, isAtTop), ...visibleBy('showNavigation') },
    })
    const autoplay = this.autoPlayButtonProps()
    return {
      '': {
        ...this.restingProps(),
        onMouseLeave: () => void (this.isVisited = false),
        onSwipeLeft: this.next,
        onSwipeRight: this.prev,
        'data-height-diff': heightDiff,
        'data-width-diff': widthDiff,
        'data-image-mode': compProp?.['imageMode'],
      },
      itemsContainer: {
        ...announced(this.state.$slideshow === 'autoplayOn'),
        children: this.slides(),
        style: { position: 'absolute', inset: 0, overflow: 'hidden', isolation: 'isolate' },
      },
      buttonPrev: button(this.labelOf('Previous'), this.prev, '‹', 'left'),
      buttonNext: button(this.labelOf('Next'), this.next, '›', 'right'),
      counter: {
        children: `${this.state.currentIndex + 1}/${length || 1}`,
        // On a low picture it lies over a button.
        style: { ...corner(0, below), pointerEvents: 'none', ...visibleBy('showCounter') },
      },
      autoplay: {
        ...autoplay,
        onKeyDown,
        children: this.state.$slideshow === 'autoplayOn' ? '❙❙' : '▶',
        style: { ...corner(60, below), ...(autoplay['style'] as object) },
      },
    }
  },

  labelOf(name: 'Previous' | 'Next'): string {
    return this.props.getTranslatedAriaLabel?.('AriaLabels', `Gallery_AriaLabel_${name}`, name) ?? name
  },

  /** The shown slide, the one that fades out below it, and the next one, so that its picture loads early. */
  slides(): (VNode | null)[] {
    const items = itemsOf(this.props.compData)
    const { currentIndex, leaving } = this.state
    const { widthDiff, heightDiff } = this.galleryDifferences()
    const { width, height } = this.gallerySize()
    const box = { width: width - widthDiff, height: height - heightDiff }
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
          visibility: imageIndex === currentIndex || imageIndex === leaving ? 'visible' : 'hidden',
        },
      }),
    )
  },
  stepFrom(index: number, step: number): number {
    const { length } = itemsOf(this.props.compData)
    return length ? (index + step + length) % length : 0
  },

  next() {
    this.show(this.stepFrom(this.state.currentIndex, 1))
  },
  prev() {
    this.show(this.stepFrom(this.state.currentIndex, -1))
  },
  show(currentIndex: number) {
    const { currentIndex: leaving } = this.state
    if (currentIndex === leaving) return
    this.setState({ currentIndex, leaving }, () => {
      this.fadeIn(currentIndex)
      this.updateAutoplayState()
      this.keepPlace(this.state)
      this.handleAction('imageChanged', { item: itemsOf(this.props.compData)[currentIndex], imageIndex: currentIndex })
    })
  },
  async fadeIn(imageIndex: number) {
    const seconds = this.props.prefersReducedMotion ? 0 : (this.props.compProp?.['transDuration'] ?? 1)
    const slide = document.getElementById(`${this.props.id}displayer${imageIndex}`)
    await slide?.animate([{ opacity: 0 }, { opacity: 1 }], seconds * 1000).finished.catch(() => {})
    // The covered slide is removed, because the keyboard could still reach its link.
    if (slide?.isConnected && this.state.currentIndex === imageIndex) this.setState({ leaving: undefined })
  },
})

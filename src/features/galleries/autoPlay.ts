// A gallery that turns its pages by itself. It rests while a picture is open, and while the visitor is busy in it. For
// those who prefer less motion it stands still until they press its button.
import { defineMixin, keys, timeoutsMixin } from '../../componentsCore'
import { lateKeys } from '../../componentsCore/latePropKeys'
import { itemsOf } from './items'

type SlideShow = 'autoplayOn' | 'autoplayOff'
interface Allowing {
  isZoomOpened?: boolean
  isPlayingAllowed?: boolean
}
/** What it does now, where somebody wants it to play. */
const stateFor = (isWanted: boolean, { isZoomOpened, isPlayingAllowed }: Allowing): SlideShow =>
  isWanted && !isZoomOpened && isPlayingAllowed ? 'autoplayOn' : 'autoplayOff'

interface Wish {
  compProp?: Record<string, unknown> | undefined
  prefersReducedMotion?: boolean
}
/** Whether it is to start by itself. */
const startsAlone = ({ compProp, prefersReducedMotion }: Wish): boolean =>
  Boolean(compProp?.['autoplay']) && !prefersReducedMotion

interface PlayState {
  /** The owner or the visitor wants it to. */
  shouldAutoPlay: boolean
  $slideshow: SlideShow
}

export const restingMixin = defineMixin({
  members: {} as {
    /** The pointer or the focus is in it. */
    isVisited?: boolean
  },
  /** For the root: while the visitor looks closer, nothing moves away. */
  restingProps(): Record<string, unknown> {
    const visit = (isVisited: boolean) => () => void (this.isVisited = isVisited)
    return { onMouseEnter: visit(true), onFocusCapture: visit(true), onBlurCapture: visit(false) }
  },
})

export const galleryAutoPlayMixin = defineMixin({
  mixins: [timeoutsMixin, restingMixin],
  propTypes: {
    compProp: keys.Component.compProp, compData: keys.Component.compData, id: keys.Component.id,
    isZoomOpened: lateKeys.isZoomOpened,
    isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
    prefersReducedMotion: lateKeys.Accessibility.prefersReducedMotion,
  },
  members: {} as {
    next(): void
    prev(): void
    handleAction(name: string, event?: object): void
  },
  getInitialState(): PlayState {
    const shouldAutoPlay = itemsOf(this.props.compData).length > 0 && startsAlone(this.props)
    return { shouldAutoPlay, $slideshow: stateFor(shouldAutoPlay, this.props) }
  },
  componentDidMount() {
    this.updateAutoplayState()
  },
  componentWillReceiveProps(next) {
    const [before, now] = [this.props, next].map(startsAlone)
    const shouldAutoPlay = before === now ? this.state.shouldAutoPlay : now!
    const $slideshow = stateFor(shouldAutoPlay, next)
    if (before === now && $slideshow === this.state.$slideshow) return
    this.setState({ shouldAutoPlay, $slideshow }, () => {
      this.updateAutoplayState()
      if (before !== now) this.handleAction($slideshow)
    })
  },

  shouldShowAutoPlay(): boolean {
    const { compData, compProp } = this.props
    return !compProp?.['isHidden'] && itemsOf(compData).length > 0 && Boolean(compProp?.['showAutoplay'] ?? true)
  },
  toggleAutoPlay() {
    const { state, props } = this
    if (!itemsOf(props.compData).length) return
    const isOff = state.$slideshow === 'autoplayOff'
    if (isOff && !props.isPlayingAllowed) return
    const $slideshow = isOff ? 'autoplayOn' : 'autoplayOff'
    // Whoever presses the button wants to see it play, though the pointer is still there.
    this.isVisited = false
    this.setState({ $slideshow, shouldAutoPlay: isOff }, () => {
      this.updateAutoplayState()
      this.handleAction($slideshow)
    })
  },
  /** Counts from now. */
  updateAutoplayState() {
    this.clearTimeoutNamed(this.props.id)
    if (this.state.$slideshow === 'autoplayOn')
      this.setTimeoutNamed(this.props.id, this.autoplayCallback, this.getAutoplayInterval())
  },
  autoplayCallback() {
    if (this.props.isZoomOpened) return
    if (this.isVisited) return this.updateAutoplayState()
    if (this.props.compProp?.['autoPlayDirection'] === 'LTR') this.prev()
    else this.next()
  },
  getAutoplayInterval(): number {
    return Math.floor(1000 * (this.props.compProp?.['autoplayInterval'] ?? 3))
  },

  autoPlayButtonProps(): Record<string, unknown> {
    const isOn = this.state.$slideshow === 'autoplayOn'
    const [key, label] = isOn ? ['Gallery_AriaLabel_Pause', 'Pause'] : ['Gallery_AriaLabel_Play', 'Play'] as const
    return {
      onClick: this.toggleAutoPlay, 'data-gallery-id': this.props.id, role: 'button', tabIndex: 0,
      'aria-label': this.props.getTranslatedAriaLabel?.('AriaLabels', key!, label!) ?? label,
      style: { cursor: 'pointer', visibility: this.shouldShowAutoPlay() ? 'visible' : 'hidden' },
    }
  },
})

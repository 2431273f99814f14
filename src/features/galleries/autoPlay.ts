// Galleries that change pages by themselves. They pause while a picture is open, and while the pointer or the focus is
// in the gallery. For visitors who prefer less motion, they only start by a button.
import { defineMixin, keys, timeoutsMixin } from '../../componentsCore'
import { atFirstClick } from '../../componentsCore/lateClicks'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { itemsOf, visibility } from './items'

type SlideShow = 'autoplayOn' | 'autoplayOff'
interface Wish {
  compData?: Parameters<typeof itemsOf>[0]
  compProp?: Record<string, unknown> | undefined
  isZoomOpened?: boolean
  isPlayingAllowed?: boolean
  prefersReducedMotion?: boolean
}
/** An experiment lets nothing play for who prefers less motion, but he can still ask for it. */
const mayPlay = ({ isPlayingAllowed, prefersReducedMotion }: Wish): boolean =>
  Boolean(isPlayingAllowed || prefersReducedMotion)
/** The state of a gallery that should play. */
const stateFor = (isWanted: boolean, props: Wish): SlideShow =>
  isWanted && !props.isZoomOpened && mayPlay(props) ? 'autoplayOn' : 'autoplayOff'
/** Whether the gallery starts by itself. */
const startsAlone = ({ compProp, prefersReducedMotion }: Wish): boolean =>
  Boolean(compProp?.['autoplay']) && !prefersReducedMotion

interface PlayState {
  /** Whether the owner or the visitor wants it to play. */
  shouldAutoPlay: boolean
  $slideshow: SlideShow
  $showAutoPlayButton: 'showPlayButton' | 'hidePlayButton'
}

/** Screen readers say what the visitor's click or key has brought, and are left in peace by what plays by itself. */
export const announced = (isPlaying: boolean): Record<string, unknown> => ({
  'aria-live': isPlaying ? 'off' : 'polite',
})

export const restingMixin = defineMixin({
  members: {} as {
    /** Whether the pointer or the focus is in the gallery. */
    isVisited?: boolean
  },
  /** Props for the root, which pause the gallery while the visitor uses it. */
  restingProps(): Record<string, unknown> {
    // A link to a place on the page moves the focus, too, but who has clicked it only watches.
    const onFocusCapture = ({ target }: Event) => void (this.isVisited ||= showsFocus(target as Element))
    return { onMouseEnter: () => void (this.isVisited = true), onFocusCapture, onBlurCapture: this.onBlurred }
  },
  /** The pointer may still be in the gallery, as after a click on its other arrow. */
  onBlurred() {
    this.isVisited = Boolean(this.refs['']?.matches(':hover'))
  },
})

export const galleryAutoPlayMixin = defineMixin({
  mixins: [timeoutsMixin, restingMixin],
  propTypes: {
    compProp: keys.Component.compProp,
    compData: keys.Component.compData,
    id: keys.Component.id,
    isZoomOpened: keys.isZoomOpened,
    isPlayingAllowed: keys.RenderFlags.isPlayingAllowed,
    getTranslatedAriaLabel: keys.Accessibility.getTranslatedAriaLabel,
    prefersReducedMotion: keys.Accessibility.prefersReducedMotion,
  },
  members: {} as { next(): void; prev(): void; handleAction(name: string, event?: object): void },
  /** The server doesn't know who prefers less motion. So the gallery begins as it was served, and comes to rest. */
  getInitialState(): PlayState {
    const { compData, compProp } = this.props
    const shouldAutoPlay = itemsOf(compData).length > 0 && Boolean(compProp?.['autoplay'])
    return { shouldAutoPlay, $slideshow: stateFor(shouldAutoPlay, this.props), ...this.buttonState() }
  },
  componentDidMount() {
    if (this.props.prefersReducedMotion) this.setState({ shouldAutoPlay: false, $slideshow: 'autoplayOff' })
    else this.updateAutoplayState()
  },
  componentWillReceiveProps(next) {
    this.setState(this.buttonState(next))
    const [before, now] = [this.props, next].map(startsAlone)
    const shouldAutoPlay = before === now ? this.state.shouldAutoPlay : now!
    const $slideshow = stateFor(shouldAutoPlay, next)
    if (before === now && $slideshow === this.state.$slideshow) return
    this.setState({ shouldAutoPlay, $slideshow }, () => {
      this.updateAutoplayState()
      if (before !== now) this.handleAction($slideshow)
    })
  },

  buttonState(props?: Wish): Pick<PlayState, '$showAutoPlayButton'> {
    return { $showAutoPlayButton: this.shouldShowAutoPlay(props) ? 'showPlayButton' : 'hidePlayButton' }
  },
  shouldShowAutoPlay(props?: Wish): boolean {
    const { compData, compProp } = props ?? this.props
    return !compProp?.['isHidden'] && itemsOf(compData).length > 0 && Boolean(compProp?.['showAutoplay'] ?? true)
  },
  toggleAutoPlay() {
    const { state, props } = this
    if (!itemsOf(props.compData).length) return
    const isOff = state.$slideshow === 'autoplayOff'
    if (isOff && !mayPlay(props)) return
    const $slideshow = isOff ? 'autoplayOn' : 'autoplayOff'
    // After a click on the button the gallery plays, although the pointer is still in it.
    this.isVisited = false
    this.setState({ $slideshow, shouldAutoPlay: isOff }, () => {
      this.updateAutoplayState()
      this.handleAction($slideshow)
    })
  },
  /** Starts the time until the next change again. */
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
    const [key, label] = isOn ? ['Gallery_AriaLabel_Pause', 'Pause'] : (['Gallery_AriaLabel_Play', 'Play'] as const)
    return {
      onClick: atFirstClick(this.toggleAutoPlay),
      'data-gallery-id': this.props.id,
      role: 'button',
      tabIndex: 0,
      'aria-label': this.props.getTranslatedAriaLabel?.('AriaLabels', key!, label!) ?? label,
      style: { cursor: 'pointer', visibility: visibility(this.shouldShowAutoPlay()) },
    }
  },
})

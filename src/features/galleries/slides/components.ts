// Slide shows with any content, and boxes with states.
import { createElement, type VNode } from 'preact'
import { mediaContainer } from '../../../components/containers/mediaContainers'
import {
  type ComponentDefinition,
  compStateMixin,
  defineComponent,
  gesturesMixin,
  keys,
  runTimeCompData,
} from '../../../componentsCore'
import { markNew } from '../../../componentsCore/lateClicks'
import { isWritingIn } from '../../../helpers/visitor/writing'
import { announced, restingMixin } from '../autoPlay'
import { slideIds, slidesMixin } from './slides'

const widget = (name: string): string => `wysiwyg.viewer.components.${name}`
const moves = {
  moveToSlide: { methodName: 'moveToSlide', params: ['slide'] },
  next: { methodName: 'next' },
  previous: { methodName: 'previous' },
}
const publicState = compStateMixin((state: { currentIndex: number } | null, { props }) => ({
  currentIndex: state?.currentIndex ?? 0,
  isPlaying: Boolean(props?.autoPlay),
}))

const slideShow = (name: string, skin: string, isStrip = false): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: {
      compType: widget(name),
      behaviors: { ...moves, play: { methodName: 'play' }, pause: { methodName: 'pause' } },
    },
    mixins: [slidesMixin, gesturesMixin, restingMixin, runTimeCompData, publicState],
    propTypes: {
      canAutoPlay: keys.SlideShow.canAutoPlay,
      startAutoPlay: keys.SlideShow.startAutoPlayInViewport,
      stopAutoPlay: keys.SlideShow.stopAutoPlayInViewport,
      translate: keys.Accessibility.getTranslatedAriaLabel,
    },
    members: {} as { timer?: number | null | undefined },
    isStrip,
    defaultTransition: 'SlideHorizontal',
    getDefaultSkinName: () => skin,

    /** The server doesn't know who prefers less motion. So the slides begin as they were served, and come to rest. */
    getInitialState(): { isPlaying: boolean } {
      return { isPlaying: Boolean(this.props.compProp?.['autoPlay']) && slideIds(this.props).length > 1 }
    },
    componentDidMount() {
      this.updateAutoPlay()
    },
    componentDidUpdate(before) {
      const { canAutoPlay, prefersReducedMotion, compProp } = this.props
      const isSame = canAutoPlay === before.canAutoPlay && prefersReducedMotion === before.prefersReducedMotion
      if (!isSame || compProp?.['autoPlayInterval'] !== before.compProp?.['autoPlayInterval']) this.updateAutoPlay()
    },
    componentWillUnmount() {
      this.stopTimer()
    },
    stopTimer() {
      if (this.timer !== undefined) this.props.stopAutoPlay(this.timer)
      this.timer = undefined
    },
    updateAutoPlay() {
      this.stopTimer()
      const { canAutoPlay, prefersReducedMotion, startAutoPlay, compProp } = this.props
      const isPlaying = Boolean(canAutoPlay) && !prefersReducedMotion
      if (isPlaying !== this.state.isPlaying) this.setState({ isPlaying })
      if (!isPlaying) return
      const turn = (): void => void (this.waiting || this.isVisited || this.isInUse() || this.next())
      this.timer = startAutoPlay(turn, 1000 * (compProp?.['autoPlayInterval'] ?? 3))
    },
    /**
     * Whether the visitor writes in a slide, uses a frame there, or watches a film: one that can be heard and has an end.
     * His pointer may be elsewhere by then.
     */
    isInUse(): boolean {
      const root: HTMLElement = this.refs['']
      const films = [...root.querySelectorAll('video')]
      return (
        films.some(({ paused, muted, loop }) => !paused && !muted && !loop) ||
        // A film's controls keep the focus long after its end.
        (isWritingIn(root) && !document.activeElement!.matches('[type=range]'))
      )
    },
    play() {
      this.updateProps({ autoPlay: true })
    },
    pause() {
      this.updateProps({ autoPlay: false })
    },
    /** Pauses the slide show when the visitor changes the slide. */
    act(move: () => void) {
      if (this.props.compProp?.['autoPlay']) this.pause()
      move()
    },
    slideChanged() {
      for (const name of ['slideChanged', 'change']) this.handleAction(name, { slideIndex: this.state.currentIndex })
    },

    getSkinProperties() {
      const { children, compProp, meshParams, defaultContentArea } = this.props
      const ids = slideIds(this.props)
      const parts = this.slideParts()
      const others = ([children ?? []].flat() as VNode<any>[]).filter(({ props }) => !ids.includes(props.id))
      const hasControls = (flag: string): boolean => ids.length > 1 && compProp?.[flag] !== false
      const swipe = (isToLeft: boolean) => () =>
        this.act(() => (isToLeft === this.isRightToLeft() ? this.previous() : this.next()))
      return {
        ...parts,
        '': {
          ...parts[''],
          ...this.restingProps(),
          onMouseLeave: () => void (this.isVisited = false),
          role: 'group',
          'aria-roledescription': this.say('Slide show'),
          onSwipeLeft: swipe(true),
          onSwipeRight: swipe(false),
        },
        inlineContent: { ...(parts['inlineContent'] as object), ...announced(this.state.isPlaying) },
        shownOnAllSlides: {
          children: this.getChildrenRenderer({
            children: others,
            contentSkinPartId: 'shownOnAllSlides',
            // Its grid has no room for the slides.
            overrides: { components: meshParams?.components?.filter(({ id }) => !ids.includes(id)) ?? [] },
            ...(isStrip && { contentArea: defaultContentArea }),
          }),
        },
        navigationArrows: hasControls('showNavigationButton') ? { onKeyDown: this.moveByKey } : 'remove',
        prevButton: this.arrow('Previous', '‹', 'insetInlineStart', () => this.previous()),
        nextButton: this.arrow('Next', '›', 'insetInlineEnd', () => this.next()),
        navigationDots: hasControls('showNavigationDots')
          ? { onKeyDown: this.moveByKey, children: ids.map(this.dot) }
          : 'remove',
      }
    },
    say(text: string): string {
      return this.props.translate('AriaLabels', `SlideShow_AriaLabel_${text.replaceAll(' ', '')}`, text)
    },
    arrow(label: string, children: string, side: string, move: () => void): Record<string, unknown> {
      const margin = this.props.compProp?.['navigationButtonMargin'] ?? 16
      return {
        type: 'button',
        'aria-label': this.say(label),
        children,
        style: { [side]: margin },
        onClick: () => this.act(move),
      }
    },
    dot(id: string, index: number): VNode {
      const isCurrent = index === this.state.currentIndex
      const show = (): void => this.act(() => this.moveToSlide(index))
      const label = `${this.say('Slide')} ${index + 1}`
      const props = { key: id, type: 'button', 'aria-label': label, 'aria-current': isCurrent, onClick: show }
      return createElement('button', props as object)
    },
    moveByKey(event: KeyboardEvent) {
      if (event.key !== 'ArrowLeft' && event.key !== 'ArrowRight') return
      // With these keys, arrows lead back and forward in the browser's history.
      if (event.altKey || event.ctrlKey || event.metaKey) return
      event.preventDefault()
      this.act(() => ((event.key === 'ArrowRight') === this.isRightToLeft() ? this.previous() : this.next()))
    },
  })

/** What makes a state a step of a form. */
const FIELDS = 'input, select, textarea'
const stateBox = (name: string, skin: string, isStrip = false): ComponentDefinition =>
  defineComponent({
    displayName: name,
    statics: { compType: widget(name), behaviors: moves },
    mixins: [slidesMixin, publicState],
    propTypes: { showStart: keys.SlideShow.showStart },
    members: {} as {
      pressed?: number | undefined
      /** Whether he had fields above what he pressed, as above the "Next" of a form. */
      hasAnswered?: boolean | null | undefined
    },
    isStrip,
    getDefaultSkinName: () => skin,
    slideChanged() {
      this.stayInSight()
      for (const name of ['stateChanged', 'onStateChange'])
        this.handleAction(name, { slideIndex: this.state.currentIndex })
    },
    /**
     * Who double-clicks "Next" in a form means one step, and not what has come to its place: "Back", or the next "Next".
     * Boxes without fields may be leafed through quickly.
     */
    componentDidUpdate(_, { currentIndex: before }) {
      const { currentIndex } = this.state
      const elementOf = (index: number) => document.getElementById(slideIds(this.props)[index] ?? '')
      const step = currentIndex !== before && elementOf(before)?.querySelector(FIELDS) && elementOf(currentIndex)
      if (step) markNew(step)
    },
    /** Notes how far below the top of the box the visitor has pressed something. */
    notePress(event: MouseEvent) {
      const target = event.target as Element
      const { bottom } = target.getBoundingClientRect()
      this.pressed = bottom - this.refs[''].getBoundingClientRect().top
      const field = target.closest('[data-slide]')?.querySelector(FIELDS)
      this.hasAnswered = field && field.getBoundingClientRect().top < bottom
    },
    /**
     * Who has pressed "Next" at the end of a form's long step would see the end of the following one, and miss its first
     * field. Elsewhere, what follows can be much shorter, and he would only see what is below the box.
     */
    stayInSight() {
      const { pressed } = this
      this.pressed = undefined
      if (pressed === undefined) return
      const { top, height } = this.refs[''].getBoundingClientRect()
      // He may have scrolled on since.
      const isThere = top + pressed > 0 && top + pressed < window.innerHeight
      // Where most of the box can be seen, he may leaf through it, and the next button must not move away from him. So it is
      // with tabs above a form, or the colours of a jug above the field for how many.
      const isMissed = this.hasAnswered || (top < -height / 4 && height < pressed)
      if (isMissed && isThere) this.props.showStart()
    },
    getSkinProperties() {
      const parts = this.slideParts()
      return { ...parts, '': { ...parts[''], onClickCapture: this.notePress } }
    },
  })

/** A slide. It is at least as high as the designed slide show. */
const slide = (name: string): ComponentDefinition => {
  const box: ComponentDefinition = mediaContainer(name)
  return { ...box, propTypes: { ...box.propTypes, style: keys.SlideShow.slideStyle } }
}

const look = (name: string): string => `wysiwyg.common.components.${name}`
export const slideBoxes: readonly ComponentDefinition[] = [
  slideShow('BoxSlideShow', look('boxSlideShow.viewer.skins.thinArrowsSkin')),
  slideShow('StripContainerSlideShow', look('stripSlideShow.viewer.skins.thinArrowsSkin'), true),
  stateBox('StateBox', look('statebox.viewer.skins.StateBoxSkin')),
  stateBox('StateStrip', look('statebox.viewer.skins.StateStripSkin'), true),
  slide('BoxSlideShowSlide'),
  slide('StripContainerSlideShowSlide'),
]

// What slide shows and state boxes share: one of several slides is shown, and the others are hidden.
import { cloneElement, createElement, type VNode } from 'preact'
import { fillLayersMixin } from '../../../components/background/fillLayers'
import { defineMixin, inlineContentMixin, keys, type SkinProperties, skinBasedComp } from '../../../componentsCore'
import { setUrlParams } from '../../../helpers/addresses/address'
import { originalIdOf, templateIdOf } from '../../../helpers/copyIds'
import { own } from '../../../helpers/records'
import { turnPage } from '../pageTurn'

/** The names of transitions that owners can choose, beside those of picture grids. */
const transitions: Readonly<Record<string, string>> = {
  SlideHorizontal: 'horizSwipeAllAtOnce',
  SlideVertical: 'vertSwipeAllAtOnce',
  CrossFade: 'crossFadeAllAtOnce',
  NoTransition: 'none',
}
const fills = { position: 'absolute', inset: 0 }
const hidden = { visibility: 'hidden', opacity: 0 }
/** Safari before 16 doesn't know "clip". */
const clipping = (): string => (CSS.supports('overflow', 'clip') ? 'clip' : 'hidden')
const placeId = (slideId: string): string => `${slideId}-slide`

type Done = () => void
/** A change that was requested during the transition. Several become one, and all who wait for them hear of it. */
interface Wish {
  index: number
  isBackwards: boolean
  done: Done
}
interface State {
  currentIndex: number
  /** The previous slide, which stays visible until the transition has ended. */
  leaving: number | undefined
}

export const slidesMixin = defineMixin({
  mixins: [fillLayersMixin, skinBasedComp, inlineContentMixin],
  propTypes: {
    structure: keys.Component.structure,
    style: keys.Component.style,
    defaultContentArea: keys.Container.defaultContentArea,
    isResponsive: keys.RendererModel.isResponsive,
    slidesIndexes: keys.SlideShow.slidesIndexes,
    focusSlide: keys.SlideShow.focusSlide,
    animator: keys.animator,
    prefersReducedMotion: keys.Accessibility.prefersReducedMotion,
  },
  members: {} as {
    /** The slide to which the transition leads. */
    arriving?: number | undefined
    /** Whether the visitor has been in a frame of the current slide, where he may have started a film. */
    wasInFrame?: boolean
    waiting?: Wish | undefined
    slideChanged?(): void
    defaultTransition?: string
    /** Whether the slide show is as wide as the window. The content of its slides keeps the site's width. */
    isStrip?: boolean
  },
  getInitialState(): State {
    return {
      currentIndex: Math.max(0, indexOfSlide(this.props, this.props.compProp?.['currentSlide'])),
      leaving: undefined,
    }
  },
  componentDidUpdate(before) {
    const wanted = this.props.compProp?.['currentSlide']
    if (wanted !== undefined && wanted !== before.compProp?.['currentSlide']) this.moveToSlide(wanted)
  },
  componentDidMount() {
    // The only sign of a click in a frame.
    window.addEventListener('blur', this.noteFrame)
  },
  componentWillUnmount() {
    this.waiting = undefined
    window.removeEventListener('blur', this.noteFrame)
  },

  noteFrame() {
    // In Firefox, the frame has the focus only after this event.
    setTimeout(() => {
      const { activeElement } = document
      if (activeElement?.localName === 'iframe' && this.refs['']?.contains(activeElement)) this.wasInFrame = true
    })
  },

  /** In grids and on responsive sites, the browser computes the height. With anchors, the layout does. */
  hasOwnHeight(): boolean {
    return Boolean(this.props.isMeshLayoutMechanism || this.props.isResponsive)
  },
  isScreenWidth(): boolean {
    return Boolean(this.isStrip)
  },
  currentSlide(): string | undefined {
    return slideIds(this.props)[this.state.currentIndex]
  },
  /** The parts that all skins need, including those of a plain box. */
  slideParts(): SkinProperties {
    const { compData, style, isMeshLayoutMechanism: isMesh, isResponsive } = this.props
    const flows = this.hasOwnHeight()
    const isMoving = this.state.leaving !== undefined
    return {
      '': {
        'data-currentslide': this.currentSlide(),
        ...(compData?.a11y?.label && { 'aria-label': compData.a11y.label }),
        // The style sheet of a responsive site hides such boxes at some widths, so the skin has their "display".
        'data-is-responsive': Boolean(isResponsive),
        style: isMesh ? { display: 'grid', ...(!this.isStrip && { width: style?.width }) } : {},
      },
      background: { children: this.createFillLayers() },
      inlineContentParent: {
        style: { ...(flows && { position: 'relative' }), ...(isMoving && { overflow: clipping() }) },
      },
      inlineContent: {
        children: this.slides(),
        style: flows ? { position: 'relative', display: 'grid', height: '100%' } : {},
      },
    }
  },
  slides(): VNode[] {
    const { children, defaultContentArea } = this.props
    const { currentIndex, leaving } = this.state
    const ids = slideIds(this.props)
    const given = {
      rootStyle: { left: 0, top: 0, width: '100%' },
      ...(this.isStrip && { contentArea: defaultContentArea }),
    }
    return ([children ?? []].flat() as VNode<any>[])
      .filter(({ props }) => ids.includes(props.id))
      .map(slide => {
        const index = ids.indexOf(slide.props.id)
        const isShown = index === currentIndex || index === leaving
        // Hidden slides must stay measurable. Where the browser computes the height, they must not count.
        const style = this.hasOwnHeight()
          ? { display: 'grid', gridArea: '1 / 1', ...(!isShown && { ...fills, ...hidden, overflow: 'hidden' }) }
          : { ...fills, ...(!isShown && hidden) }
        // Content can set `visibility: visible` itself. `inert` also applies to such content.
        const place = {
          key: slide.props.id,
          id: placeId(slide.props.id),
          inert: index !== currentIndex,
          'data-slide': isShown ? 'shown' : 'hidden',
          style,
        }
        return createElement('div', place as object, cloneElement(slide, given))
      })
  },

  next(done?: Done) {
    this.turn(1, done)
  },
  previous(done?: Done) {
    this.turn(-1, done)
  },
  turn(step: 1 | -1, done?: Done) {
    const { length } = slideIds(this.props)
    const from = this.waiting?.index ?? this.arriving ?? this.state.currentIndex
    this.show(length && (from + step + length) % length, step < 0, done)
  },
  /** Shows a slide by its id or index. */
  moveToSlide(slide: string | number, done?: Done) {
    const index = indexOfSlide(this.props, slide)
    if (index < 0) return done?.()
    this.show(index, index < this.state.currentIndex, done)
  },

  show(currentIndex: number, isBackwards: boolean, done?: Done) {
    if (this.arriving !== undefined) {
      const before = this.waiting?.done
      const both = (): void => [before, done].forEach(answer => answer?.())
      this.waiting = { index: currentIndex, isBackwards, done: both }
      return
    }
    const { currentIndex: leaving } = this.state
    if (currentIndex === leaving) return done?.()
    this.arriving = currentIndex
    this.registerReLayout()
    const ids = slideIds(this.props)
    const hadFocus = document.getElementById(placeId(ids[leaving] ?? ''))?.contains(document.activeElement)
    this.setState({ currentIndex, leaving }, () => {
      // What is hidden loses the focus. Who has pressed "Next" there goes on in the next step of the form.
      if (hadFocus) this.props.focusSlide(ids[currentIndex]!)
      void this.changeOver(leaving, isBackwards, done)
    })
  },
  async changeOver(leaving: number, isBackwards: boolean, done?: Done) {
    const { compProp, animator, prefersReducedMotion } = this.props
    const ids = slideIds(this.props)
    const elementsOf = (index: number): HTMLElement[] =>
      [document.getElementById(placeId(ids[index] ?? '')) ?? []].flat()
    // What can be heard stops with its slide, and goes on only when the visitor wants.
    for (const player of elementsOf(leaving).flatMap(slide => [
      ...slide.querySelectorAll<HTMLMediaElement>('video, audio'),
    ]))
      if (!player.muted) player.pause()
    for (const slide of elementsOf(leaving)) stopFrames(slide, Boolean(this.wasInFrame))
    this.wasInFrame = false
    const wish = compProp?.['transition'] ?? this.defaultTransition ?? 'none'
    const { offsetWidth: width, offsetHeight: height } = this.refs['']
    try {
      const { clear } = await turnPage({
        animator,
        transition: own(transitions, wish) ?? wish,
        isBackwards: isBackwards !== this.isRightToLeft(),
        duration: prefersReducedMotion ? 0 : (compProp?.['transDuration'] ?? 1),
        rows: 1,
        columns: 1,
        timingIndex: 0,
        source: elementsOf(leaving),
        destination: elementsOf(this.state.currentIndex),
        item: { width, height },
        grid: { width, height },
      })
      clear()
    } finally {
      this.arriving = undefined
      if (this.refs['']) this.setState({ leaving: undefined }, () => this.arrive(done))
    }
  },
  arrive(done?: Done) {
    const { waiting } = this
    this.waiting = undefined
    this.slideChanged?.()
    done?.()
    if (waiting) this.show(waiting.index, waiting.isBackwards, waiting.done)
  },
  isRightToLeft(): boolean {
    return getComputedStyle(this.refs['']).direction === 'rtl'
  },
})

/** The players that rest, by the address with which they had started. */
const resting = new WeakMap<HTMLIFrameElement, string>()
/**
 * Players of outside services don't obey us. Those that may play, because the visitor was in one or they start by
 * themselves, start anew, without an entry in the browser's history.
 */
function stopFrames(slide: HTMLElement, wasInFrame: boolean): void {
  for (const frame of slide.querySelectorAll<HTMLIFrameElement>('[id$="videoFrame"] > iframe[src]')) {
    const { src, contentWindow } = frame
    const playsByItself = /[?&]autoplay=(1|true)/.test(src) && resting.get(frame) !== src
    if (!wasInFrame && !playsByItself) continue
    resting.set(frame, src)
    contentWindow?.location.replace(setUrlParams(src, { autoplay: 0 }))
  }
}

interface Show {
  structure?: { components?: readonly string[] | undefined } | undefined
  slidesIndexes?: readonly unknown[] | undefined
}
export const slideIds = ({ structure, slidesIndexes = [] }: Show): string[] =>
  (slidesIndexes ?? []).flatMap(index => structure?.components?.[index as number] ?? [])
const indexOfSlide = (show: Show, slide: unknown): number => {
  const ids = slideIds(show)
  return typeof slide === 'number'
    ? slide in ids
      ? slide
      : -1
    : ids.findIndex(id => [id, templateIdOf(id), originalIdOf(id)].includes(slide as string))
}

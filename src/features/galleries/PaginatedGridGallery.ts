// A grid of pictures with pages. The texts of a picture appear on hover, with a layer that handles clicks.
import { createElement, type VNode } from 'preact'
import { Image } from '../../components/media/Image'
import {
  compStateMixin,
  createChildComponentMixin,
  defineComponent,
  endClick,
  gesturesMixin,
  getDorvoTypesByDefinition,
  keyboardInteractions,
  keys,
} from '../../componentsCore'
import type { Size } from '../../helpers/pictures'
import { showsFocus } from '../../helpers/visitor/keyFocus'
import { announced, galleryAutoPlayMixin } from './autoPlay'
import { getCounterText, getNumberOfDisplayedRows } from './galleryPaging'
import { getItemPosition } from './geometry'
import type { PageName } from './gridPages'
import { byMouse, gridRolloverMixin } from './gridRollover'
import { clickActionOf, type GalleryItem, noDrag, visibility } from './items'
import { turnPage } from './pageTurn'

type Done = () => void
interface Move {
  isBackwards: boolean
  done?: Done | undefined
}
interface State {
  $animationInProcess: '' | 'animationInProcess'
  /** Whether to load the pictures of the previous page. Few visitors go back, so they load when one is about to. */
  isBackWanted: boolean
  arriving: PageName | ''
}
/** Milliseconds between two page changes that were requested at once. */
const BREATH = 100

export const PaginatedGridGallery = defineComponent({
  displayName: 'PaginatedGridGallery',
  statics: {
    compType: 'wysiwyg.viewer.components.PaginatedGridGallery',
    behaviors: { nextSlide: { methodName: 'next' }, prevSlide: { methodName: 'prev' } },
  },
  mixins: [
    createChildComponentMixin,
    gridRolloverMixin,
    gesturesMixin,
    galleryAutoPlayMixin,
    compStateMixin(({ currentIndex, $slideshow }: { currentIndex: number; $slideshow: string }) => ({
      currentIndex,
      isPlaying: $slideshow === 'autoplayOn',
    })),
  ],
  propTypes: {
    ...getDorvoTypesByDefinition(Image),
    shouldRenderSrc: keys.Media.shouldRenderSrc,
    isTabletDevice: keys.Device.isTabletDevice,
    animator: keys.animator,
  },
  /** Props from components that contain this gallery. */
  given: {} as {
    /** Draws an item instead of the picture. It must apply the given style. */
    createGalleryItem?(
      galleryId: string,
      item: GalleryItem,
      indexInPage: number,
      pageStart: number,
      pageLength: number,
      style: object,
      classSet: (flags: Record<string, unknown>) => string,
    ): VNode
    /** The id of the element that is animated when the page changes. By default, the whole item. */
    getItemRef?(galleryId: string, pageStart: number, indexInPage: number): string
    registerReLayout?(): void
    onAnimationCompleteCallback?(): void
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.paginatedgrid.PaginatedGridDefaultSkin',
  members: {} as {
    isTurning?: boolean
    interrupt?: () => void
    /** Whether the gallery has answered that press. Some browsers still send a click, to what is around the picture. */
    isAnswered?: boolean
    /** Opens that picture, if the turn lasts longer than the click. */
    afterTurn?: (() => void) | undefined
    waiting?: Move[]
    timingIndex?: number
  },
  getInitialState: (): State => ({ $animationInProcess: '', isBackWanted: false, arriving: '' }),

  componentWillUnmount() {
    this.waiting = []
  },

  getTransformedCssStates() {
    const { isMobileDevice, isTabletDevice, isMobileView } = this.props
    return {
      ...this.state,
      $itemSelection: this.hovered() ? 'rollover' : 'idle',
      $mobile: isMobileDevice || isTabletDevice?.() ? 'mobile' : 'notMobile',
      $displayDevice: isMobileView ? 'mobileView' : 'desktopView',
      $link: this.hovered()?.link ? 'link' : 'noLink',
    }
  },

  getSkinProperties() {
    const { id } = this.props
    const { showNavigation, showCounter, isHidden, margin } = this.properties()
    const { columns, maxRows } = this.grid()
    const { widthDiff, heightDiff } = this.galleryDifferences()
    const hasPages = this.pageStart('next') !== this.pageStart('curr')
    const isNavigable = showNavigation && hasPages && !isHidden
    const isCounted = showCounter && !isHidden && this.items().length > 0
    const own = { 'data-gallery-id': id }
    return {
      '': {
        ...this.restingProps(),
        onPointerLeave: byMouse(this.leave),
        // While a picture's texts are shown, the pages rest.
        onMouseLeave: () => {
          this.isVisited &&= Boolean(this.state.hoveredId)
          this.isPressed = false
        },
        onMouseDownCapture: () => void (this.isPressed = this.isAnswered = false),
        // The turn may move the pressed picture in the document. Then browsers send no click.
        onMouseUp: this.openPressed,
        onBlurCapture: this.onFocusMoved,
        onSwipeLeft: () => this.next(),
        onSwipeRight: () => this.prev(),
        'data-height-diff': heightDiff,
        'data-width-diff': widthDiff,
        'data-num-cols': columns,
        'data-margin': margin,
        'data-max-rows': maxRows,
        'data-is-mesh': Boolean(this.props.isMeshLayoutMechanism),
      },
      itemsContainer: {
        ...own,
        ...announced(this.state.$slideshow === 'autoplayOn'),
        onClick: (click: MouseEvent) => this.isAnswered && click.stopPropagation(),
        children: this.drawnPages().flatMap(this.page),
        className: this.classSet({ 'show-counter': isNavigable || isCounted }),
        style: {
          position: 'relative',
          overflow: 'hidden',
          width: `calc(100% - ${widthDiff}px)`,
          height: `calc(100% - ${heightDiff}px)`,
        },
      },
      buttonPrev: this.turnButton(true, isNavigable),
      buttonNext: this.turnButton(false, isNavigable),
      counter: {
        ...own,
        children: getCounterText(this.pageStart('curr'), this.grid(), this.items().length),
        style: { visibility: visibility(isCounted) },
      },
      autoplay: { ...this.autoPlayButtonProps(), onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton },
      textWrapper: own,
      ...this.rollover(),
    }
  },

  turnButton(isBackwards: boolean, isVisible: boolean): Record<string, unknown> {
    const [key, label] = isBackwards
      ? ['Gallery_AriaLabel_Previous', 'Previous']
      : (['Gallery_AriaLabel_Next', 'Next'] as const)
    const prepare = isBackwards
      ? { onMouseEnter: this.wantBack, onFocus: this.wantBack, onTouchStart: this.wantBack }
      : {}
    return {
      ...prepare,
      'data-gallery-id': this.props.id,
      role: 'button',
      tabIndex: 0,
      'aria-label': this.props.getTranslatedAriaLabel?.('AriaLabels', key!, label!) ?? label,
      onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
      onClick: (event: Event) => {
        endClick(event)
        this.turn({ isBackwards })
      },
      style: { visibility: visibility(isVisible) },
    }
  },
  wantBack() {
    if (!this.state.isBackWanted) this.setState({ isBackWanted: true })
  },

  // ---- The pictures

  page(page: PageName): VNode[] {
    const size = this.itemSize()
    const { columns } = this.grid()
    const { margin } = this.properties()
    const { id, createGalleryItem } = this.props
    const start = this.pageStart(page)
    return this.itemsOn(page).map((item, at, { length }) => {
      const box = { ...getItemPosition(at, size, { columns, margin }), ...size }
      const isShown = this.isSized() && (page === 'curr' || page === this.state.arriving)
      const style = { ...box, position: 'absolute', overflow: 'hidden', visibility: visibility(isShown) }
      return (
        createGalleryItem?.(id, item, at, start, length, style, this.classSet) ??
        this.gridItem(item, start + at, page, style)
      )
    })
  },
  gridItem(item: GalleryItem, imageIndex: number, page: PageName, style: Size & object): VNode {
    const { id, shouldRenderSrc } = this.props
    const { arriving, isBackWanted } = this.state
    const isAsked = page !== 'prev' || isBackWanted || page === arriving
    const hover = (): void => this.hover(item)
    const picture = this.createChildComponent(item, 'core.components.Image', 'img', {
      id: `${id}${item.id}image`,
      ref: `${item.id}image`,
      containerId: `${id}${item.id}`,
      imageData: { ...item, alt: item.alt || item.title, uri: isAsked ? item.uri : '' },
      containerWidth: Math.round(style.width),
      containerHeight: Math.round(style.height),
      displayMode: 'fill',
      shouldRenderSrc: shouldRenderSrc && page === 'curr',
      style: { position: 'relative', width: '100%', height: '100%' },
    })
    return createElement(
      'div',
      {
        key: item.id,
        id: `${id}${item.id}`,
        'data-gallery-id': id,
        'data-page-desc': page,
        'data-query': item.id,
        'data-image-index': imageIndex,
        ...noDrag,
        onPointerEnter: byMouse(hover),
        // A pointer that has followed a picture mustn't leave its texts open after "back".
        onFocus: ({ currentTarget }: FocusEvent) => showsFocus(currentTarget as Element) && hover(),
        onKeyDown: this.openByKey,
        onMouseDown: this.press,
        onClick: (click: MouseEvent) => {
          // All around hears that of the layer, and would count two.
          click.stopPropagation()
          if (click.detail === 0 || this.state.hoveredId !== item.id) this.openUntouched(item, click)
        },
        onTouchStart: () => this.isTurning && this.endTurn(),
        // A finger that scrolls sends no click.
        onPointerCancel: this.showMarks,
        ...(page === 'curr' &&
          this.isClickable(item) && { tabIndex: 0, role: 'link', 'aria-label': item.title || item.alt }),
        style,
      } as object,
      picture,
    )
  },
  isClickable(item: GalleryItem): boolean {
    const action = clickActionOf(this.props.compProp)
    return (
      action === 'zoomMode' ||
      (action === 'goToLink' && Boolean(item.link)) ||
      Boolean(this.props.compActions?.['itemClicked'])
    )
  },
  /** The layer over the picture handles clicks, so this key clicks it. */
  openByKey(event: KeyboardEvent) {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    this.clickCatcher(event)
  },
  /**
   * Fingers, screen readers and voice control click a picture to which no mouse has come, so the layer isn't there yet.
   * Nor is it for a click from before the viewer came, or for a mouse that has rested on the picture since.
   */
  openUntouched(item: GalleryItem, click: MouseEvent) {
    this.hover(item)
    this.showMarks()
    this.setState({}, () => this.state.hoveredId === item.id && this.clickCatcher(click))
  },
  /**
   * Shows the counter and the pause button on touch screens. A tap does so by its click: Safari sends none if something
   * else to click appears before.
   */
  showMarks() {
    this.setState({ $touchRollOverSupport: 'touchRollOver' })
  },
  /** Scripts of the site's owner may ask where the visitor has clicked, and browsers whether he wants a new tab. */
  clickCatcher(event: UIEvent) {
    document.getElementById(`${this.props.id}catcher`)?.dispatchEvent(new MouseEvent('click', event))
  },

  // ---- From page to page

  next(done?: Done) {
    this.turn({ isBackwards: false, done })
  },
  prev(done?: Done) {
    this.turn({ isBackwards: true, done })
  },
  turn(move: Move) {
    if (this.isTurning) return void (this.waiting ??= []).push(move)
    const page = move.isBackwards ? 'prev' : 'next'
    const target = this.pageStart(page)
    if (target === this.state.currentIndex) return move.done?.()
    // With two pages, the previous page is also the next one.
    const arriving = target === this.pageStart('next') ? 'next' : page
    this.isTurning = true
    const interrupted = new Promise<void>(resolve => (this.interrupt = resolve))
    const { registerReLayout = this.registerReLayout } = this.props
    registerReLayout()
    this.setState(
      { arriving, hoveredId: '', $animationInProcess: 'animationInProcess' },
      () => void this.play(move, arriving, interrupted),
    )
  },
  endTurn() {
    this.waiting?.splice(0).forEach(({ done }) => done?.())
    this.interrupt?.()
  },
  itemAt({ clientX, clientY }: MouseEvent): GalleryItem | undefined {
    const id = document.elementFromPoint(clientX, clientY)?.closest('[data-query]')?.getAttribute('data-query')
    return this.itemsOn('curr').find(item => item.id === id)
  },
  press({ button }: MouseEvent) {
    if (!this.isTurning || button) return
    this.isPressed = true
    this.endTurn()
  },
  openPressed(release: MouseEvent) {
    if (!this.isPressed) return
    this.isPressed = false
    this.isAnswered = true
    const open = (): void => {
      const item = this.hovered() ?? this.itemAt(release)
      if (item) this.setState({ hoveredId: item.id }, () => this.clickCatcher(release))
    }
    if (this.isTurning) this.afterTurn = open
    else open()
  },
  movingParts(page: PageName): HTMLElement[] {
    const { id, getItemRef } = this.props
    const partOf = (at: number) => getItemRef && document.getElementById(getItemRef(id, this.pageStart(page), at))
    return this.elementsOf(page).map((item, at) => partOf(at) ?? item)
  },
  async play({ isBackwards, done }: Move, arriving: PageName, interrupted: Promise<void>) {
    const { transition, transDuration, margin } = this.properties()
    const { animator, prefersReducedMotion } = this.props
    const { columns, maxRows } = this.grid()
    const { width, height } = this.gallerySize()
    const { widthDiff, heightDiff } = this.galleryDifferences()
    const { clear, timingIndex } = await turnPage({
      animator,
      transition,
      duration: prefersReducedMotion ? 0 : transDuration,
      isBackwards,
      interrupted,
      columns,
      rows: getNumberOfDisplayedRows({ columns, maxRows }, this.items().length),
      timingIndex: this.timingIndex ?? 0,
      source: this.movingParts('curr'),
      destination: this.movingParts(arriving),
      item: this.itemSize(),
      grid: { width: width - widthDiff + margin, height: height - heightDiff + margin },
    })
    this.timingIndex = timingIndex
    const focused = this.elementsOf('curr').indexOf(document.activeElement as HTMLElement)
    this.setState({ currentIndex: this.pageStart(arriving), arriving: '', $animationInProcess: '' }, () => {
      clear()
      // Who came by key during the turn would lose his place on the page with the picture that has left.
      if (focused >= 0) (this.elementsOf('curr')[focused] ?? this.elementsOf('curr')[0])?.focus({ preventScroll: true })
      this.props.onAnimationCompleteCallback?.()
      this.isTurning = false
      this.updateAutoplayState()
      this.keepPlace(this.state)
      done?.()
      this.afterTurn?.()
      this.afterTurn = undefined
      const following = this.waiting?.shift()
      if (following) this.setTimeoutNamed('following', () => this.turn(following), BREATH)
    })
  },
})

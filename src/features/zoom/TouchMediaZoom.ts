// The open picture on phones. It fills the screen between its neighbours and follows the finger. A double tap shows it
// close up, and two fingers let the browser enlarge it.
import { createElement, type VNode } from 'preact'
import {
  componentClass,
  cyclicTabbingMixin,
  defineComponent,
  endClick,
  getChildDorvoTypes,
  getChildStyleDataFromSkinPart,
  getDorvoTypesByDefinition,
  keyboardInteractions,
  keys,
  skinBasedComp,
  timeoutsMixin,
} from '../../componentsCore'
import { isPageEnlarged } from '../../helpers/visitor/enlarged'
import type { DataItem } from '../../page/records'
import { CLOSE_UP, closeUpMixin, closeUpTransform, type Point } from './closeUp'
import { letPageRest } from './pageBelow'
import { CENTER, draggedTo, leftOf, type Neighbours, restAfter, STAGE_WIDTH, stageParts, stageTransform } from './stage'
import { TouchMediaZoomItem } from './TouchMediaZoomItem'
import type { ZoomProps } from './zoomProps'

/** Swipes that begin closer to the screen's edge, in pixels, belong to the browser: they lead back. */
const EDGE = 29
/** A movement of fewer pixels counts as a tap. */
const STILL = 10
const DOUBLE_TAP = { time: 300, distance: 30 }
/** Milliseconds until the browser's zoom has ended after the fingers were lifted. */
const AFTER_PINCH = 300

interface Drag extends Point {
  isMoving: boolean
  /** Whether the finger scrolls the picture's text, which the browser does. */
  isReading?: boolean
  /** The shift of the close-up when the drag began. */
  from?: Point | undefined
}
const pointOf = ({ touches, changedTouches }: TouchEvent): Point => {
  const { clientX: x, clientY: y } = (touches[0] ?? changedTouches[0])!
  return { x, y }
}
function isOnLongText({ target }: TouchEvent): boolean {
  const text = (target as Element).closest('[data-is-text]')
  return text !== null && text.scrollHeight > text.clientHeight
}
const scaleOfPage = (): number => Math.max(1, window.visualViewport?.scale ?? 1)

export const TouchMediaZoom = defineComponent({
  displayName: 'TouchMediaZoom',
  statics: { compType: 'wysiwyg.viewer.components.TouchMediaZoom' },
  mixins: [skinBasedComp, cyclicTabbingMixin, timeoutsMixin, closeUpMixin],
  propTypes: { ...getDorvoTypesByDefinition(TouchMediaZoomItem), isMobileDevice: keys.Device.isMobileDevice },
  given: {} as { zoom: ZoomProps },
  members: {} as {
    opener: HTMLElement | null
    wakePage(): void
    drag?: Drag | undefined
    offset: number
    isSettling?: boolean
    lastTap?: (Point & { at: number }) | undefined
    fingers: number
  },
  getInitialState: () => ({ showInfo: true, isEnlarged: false, restingScale: scaleOfPage(), scale: scaleOfPage() }),

  componentDidMount() {
    const { window: site, report } = this.props.zoom
    const root: HTMLElement = this.refs['']
    this.opener = document.activeElement as HTMLElement | null
    this.wakePage = letPageRest(root)
    // The scroll position is stored first, because this mode makes the page only as high as the window.
    site.setSiteScrollingBlocked(this, true)
    site.enterMediaZoomMode()
    site.registerToEscapeKey(this)
    site.registerToArrowLeftKey(this)
    site.registerToArrowRightKey(this)
    report('opened')
    root.addEventListener('touchstart', this.startDrag, { passive: true })
    // This listener isn't passive, because it prevents the page from scrolling.
    root.addEventListener('touchmove', this.followFinger, { passive: false })
    root.addEventListener('touchend', this.endDrag)
    root.addEventListener('touchcancel', this.endDrag)
    root.focus({ preventScroll: true })
    window.visualViewport?.addEventListener('resize', this.followSize)
    this.followSize()
  },
  /** Called when another picture is in the middle. */
  componentDidUpdate(before) {
    if (before.compData?.id === this.props.compData?.id) return
    this.isSettling = false
    if (this.closeUp) this.showCloseUp(undefined)
    this.moveStage(CENTER)
  },
  componentWillUnmount() {
    const { window: site } = this.props.zoom
    window.visualViewport?.removeEventListener('resize', this.followSize)
    site.unRegisterKeys(this)
    site.exitMediaZoomMode()
    site.setSiteScrollingBlocked(this, false)
    this.wakePage()
    this.opener?.focus?.({ preventScroll: true })
  },

  index(): number {
    return this.props.zoom.items.findIndex(({ id }) => id === this.props.compData?.id)
  },
  neighbours(): Neighbours {
    return { hasPrevious: this.index() > 0, hasNext: this.index() < this.props.zoom.items.length - 1 }
  },
  moveStage(offset: number, isGliding = false) {
    const stage: HTMLElement = this.refs['swipeStage']
    this.offset = offset
    stage.classList.toggle(`${this.props.styleId}_animate`, isGliding && !this.props.zoom.isCalm)
    stage.style.transform = stageTransform(offset)
  },

  /** Updates the state when the browser's zoom changes, but not during a pinch. */
  followSize() {
    if (this.fingers > 1) return
    const isNow = isPageEnlarged(window)
    // The scale is rounded up, so that not every pinch requests another picture.
    const scale = isNow ? Math.ceil(scaleOfPage()) : scaleOfPage()
    if (isNow === this.state.isEnlarged && scale === this.state.scale) return
    this.setState({ isEnlarged: isNow, scale, ...(!isNow && { restingScale: scale }) })
  },
  startDrag(event: TouchEvent) {
    const point = pointOf(event)
    this.fingers = event.touches.length
    const isOurs = event.touches.length === 1 && point.x >= EDGE && !this.state.isEnlarged && !this.isSettling
    this.drag = isOurs ? { ...point, isMoving: false, from: this.closeUp } : undefined
  },
  followFinger(event: TouchEvent) {
    this.fingers = event.touches.length
    if (this.state.isEnlarged) return this.awaitRest()
    if (this.fingers > 1) {
      this.drag = undefined
      this.moveStage(CENTER)
      this.setState({ isEnlarged: true })
      return this.props.zoom.report('enlarged', 'pinch')
    }
    const { drag } = this
    const { x, y } = pointOf(event)
    if (drag && !drag.isMoving && Math.abs(y - drag.y) > Math.abs(x - drag.x)) drag.isReading ||= isOnLongText(event)
    if (drag?.isReading) return
    if (event.cancelable) event.preventDefault()
    if (!drag) return
    const distance = x - drag.x
    drag.isMoving ||= Math.abs(distance) > STILL || (drag.from !== undefined && Math.abs(y - drag.y) > STILL)
    if (!drag.isMoving) return
    if (drag.from) this.moveCloseUp({ x: drag.from.x + distance, y: drag.from.y + y - drag.y })
    else this.moveStage(draggedTo(distance / this.props.zoom.screen.width, this.neighbours()))
  },
  endDrag(event: TouchEvent) {
    const { drag } = this
    this.drag = undefined
    if (this.state.isEnlarged) return this.awaitRest()
    if (drag?.isMoving) return drag.from || this.settle(restAfter(this.offset))
    if (drag && !drag.isReading) this.noticeTap(event)
  },
  /** Ends the pinch after a moment, because browsers don't report every lifted finger. */
  awaitRest() {
    this.setTimeoutNamed(
      'pinch',
      () => {
        this.fingers = 0
        this.followSize()
      },
      AFTER_PINCH,
    )
  },
  noticeTap(event: TouchEvent) {
    const { lastTap: before } = this
    const tap = { ...pointOf(event), at: event.timeStamp }
    const isNear = before && Math.hypot(tap.x - before.x, tap.y - before.y) < DOUBLE_TAP.distance
    const isSecond = isNear && tap.at - before.at < DOUBLE_TAP.time
    this.lastTap = isSecond ? undefined : tap
    if (!isSecond) return
    // The first tap has shown or hidden the texts. The second one reverts that, and must not also count as a click.
    event.preventDefault()
    if (this.closeUp) return this.showCloseUp(undefined)
    this.setState({ showInfo: !this.state.showInfo })
    this.showCloseUp(this.closeUpAt(tap))
    this.props.zoom.report('enlarged', 'doubleTap')
  },

  /** Moves the stage to its place. Then the visible picture becomes the middle one, and the address changes. */
  settle({ step, offset }: { step: number; offset: number }) {
    const next: DataItem | undefined = this.props.zoom.items[this.index() + step]
    if (!next || this.isSettling) return
    this.isSettling = true
    this.moveStage(offset, true)
    const movements = (this.refs['swipeStage'] as HTMLElement).getAnimations()
    void Promise.allSettled(movements.map(movement => movement.finished)).then(() => {
      if (!this.refs['swipeStage']) return
      if (step) return this.props.zoom.showItem(next)
      this.isSettling = false
      this.moveStage(CENTER)
    })
  },
  onArrowLeftKey() {
    this.settle(restAfter(0))
  },
  onArrowRightKey() {
    this.settle(restAfter(2 * CENTER))
  },
  onEscapeKey() {
    this.props.zoom.closeZoom()
  },
  close(event: Event) {
    endClick(event)
    this.props.zoom.closeZoom()
  },
  toggleInfo(event: Event) {
    if (this.closeUp || (event.target as Element).closest('a[href]')) return
    this.setState({ showInfo: !this.state.showInfo })
  },

  getSkinProperties() {
    const {
      compData,
      isMobileDevice,
      zoom: { screen },
    } = this.props
    const { isEnlarged, isCloseUp, showInfo } = this.state
    // Phones in landscape only have room for the picture.
    const isOnSide = Boolean(isMobileDevice) && screen.width > screen.height
    return {
      '': {
        role: 'dialog',
        'aria-modal': true,
        'aria-label': compData?.['title'] || compData?.['alt'],
        tabIndex: -1,
        // After a pinch, the browser's own double tap zooms out again.
        style: {
          outline: 'none',
          width: '100%',
          height: '100%',
          position: 'fixed',
          touchAction: isEnlarged ? 'auto' : 'manipulation',
        },
        onClick: this.toggleInfo,
        onKeyDown: this.preventTabbingOut,
      },
      // Positions are counted from the left in all languages.
      centeredDiv: { style: { direction: 'ltr', transformOrigin: '0 0', transform: closeUpTransform(this.closeUp) } },
      swipeStage: {
        style: { width: `${STAGE_WIDTH * 100}%`, transform: stageTransform(this.offset ?? CENTER) },
        children: this.stageItems(showInfo && !isOnSide && !isCloseUp),
        'aria-live': 'polite',
      },
      buttonPrev: this.stepButton('previous', this.onArrowLeftKey, this.neighbours().hasPrevious),
      buttonNext: this.stepButton('next', this.onArrowRightKey, this.neighbours().hasNext),
      xButton: {
        role: 'button',
        tabIndex: 0,
        'aria-label': this.props.zoom.translate('AriaLabels', 'MediaZoom_AriaLabel_close', 'close'),
        onClick: this.close,
        onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
        className: this.classSet({ hidden: isOnSide, 'force-hide': isEnlarged || isCloseUp }),
      },
    }
  },

  /** Screen readers take the swipes for themselves, so they get buttons that nobody else sees. */
  stepButton(name: 'previous' | 'next', step: () => void, isPossible: boolean): object | 'remove' {
    const { items, translate } = this.props.zoom
    if (items.length < 2) return 'remove'
    return {
      role: 'button',
      'aria-label': translate('AriaLabels', `MediaZoom_AriaLabel_${name}`, name),
      'aria-disabled': !isPossible,
      onClick: (event: Event) => {
        endClick(event)
        step()
      },
    }
  },

  stageItems(showInfo: boolean): VNode[] {
    const {
      props,
      state: { scale, restingScale, isCloseUp },
    } = this
    const component = componentClass(TouchMediaZoomItem)
    const center = this.index()
    return stageParts.flatMap((name, part) => {
      const index = center + part - 1
      const item = props.zoom.items[index]
      if (!item) return []
      return createElement(component, {
        ...getChildDorvoTypes(component, props),
        ...getChildStyleDataFromSkinPart('image', this.getSkinExports(), props.styleId),
        id: props.id + name,
        key: `${props.id}_item${index}`,
        structure: {},
        compProp: {},
        zoom: props.zoom,
        item,
        itemLeft: leftOf(part),
        isCurrent: part === 1,
        showInfo,
        scale: part === 1 ? scale * (isCloseUp ? CLOSE_UP : 1) : restingScale,
      } as object) as VNode
    })
  },
})

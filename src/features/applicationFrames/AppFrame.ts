// The component around an application's frame. It shows that the application loads, and offers another try when none
// answers. What an application has asked for ends with the page in its frame.
import { createChildComponentMixin, defineComponent, defineMixin, keys, timeoutsMixin } from '../../componentsCore'
import { layers } from '../../helpers/look/layers'
import type { NavigationInfo } from '../../page/records'
import { moveWindow, scrollPlaceOf } from '../../place/window'
import { FRAMES } from '../../view-model/structure/componentTypes'
import type { WantedSize } from './frame'
import { frameApi } from './frameApi'

/** In milliseconds from the start of the frame: so long nobody is told that it loads, and so long it may take. */
export const [OVERLAY_GRACE, ALIVE_TIMEOUT] = [5_000, 20_000] as const

interface FrameState {
  address: string | undefined
  /** Each try has a frame of its own. */
  tries: number
  isAlive: boolean
  overlay: 'preloader' | 'unresponsive' | undefined
  /** Whether the visitor has closed the message that the application doesn't answer. */
  isDismissed: boolean
}
const start = (address: string | undefined, tries = 0): FrameState => ({
  address,
  tries,
  isAlive: false,
  overlay: undefined,
  isDismissed: false,
})

/** Calls `act` when the frame gets its address. That may be long after it was drawn. */
function whenStarted(frame: HTMLIFrameElement, act: () => void): MutationObserver | undefined {
  if (frame.src) return void act()
  const observer = new MutationObserver(() => {
    observer.disconnect()
    act()
  })
  observer.observe(frame, { attributeFilter: ['src'] })
  return observer
}

export const appFrame = defineMixin({
  mixins: [frameApi, createChildComponentMixin, timeoutsMixin],
  propTypes: {
    style: keys.Component.style,
    compProp: keys.Component.compProp,
    reportFrame: keys.TPA.reportFrame,
    isOnServer: keys.TPA.isOnServer,
  },
  members: {} as {
    /** The frame that was met last, and what waits for its start. */
    met?: HTMLIFrameElement | undefined
    waiting?: MutationObserver | undefined
    /** The page that the frame covers, and where the visitor was on it. */
    covered: { page: NavigationInfo | undefined; left: number; top: number; focus: Element | null }
    isTPAWorker?(): boolean
    isZeroHeightAllowed?(): boolean
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPAWidgetSkin',
  getInitialState(): FrameState & WantedSize & { isFullScreen?: boolean } {
    return start(undefined)
  },

  componentWillMount() {
    this.setState({ address: this.findAddress() })
  },
  componentDidMount() {
    window.addEventListener('quv-cut-off', this.resume)
    this.meetFrame()
  },
  componentDidUpdate() {
    this.meetFrame()
  },
  componentWillUnmount() {
    window.removeEventListener('quv-cut-off', this.resume)
    this.leaveFrame()
  },

  meetFrame() {
    const frame = this.getIframe()
    if (frame === this.met) return
    this.leaveFrame()
    this.met = frame
    if (frame) this.waiting = whenStarted(frame, this.awaitApplication)
  },
  leaveFrame() {
    this.waiting?.disconnect()
    this.stopWaiting()
    this.endWishes()
  },
  awaitApplication() {
    // In a page that the browser has loaded in advance, frames of other sites begin once the visitor sees it.
    if (document.prerendering)
      return document.addEventListener('prerenderingchange', this.awaitApplication, { once: true })
    this.noteNetwork()
    this.props.reportFrame('started', this.met?.dataset)
    if (this.isTPAWorker?.() || this.state.isAlive) return
    this.setTimeoutNamed('grace', () => this.setState({ overlay: 'preloader' }), OVERLAY_GRACE)
    this.setTimeoutNamed('alive', this.giveUp, ALIVE_TIMEOUT)
  },
  stopWaiting() {
    this.clearTimeoutNamed('grace')
    this.clearTimeoutNamed('alive')
  },
  giveUp() {
    this.setState({ overlay: 'unresponsive' })
    this.props.reportFrame('silent')
  },
  tryAgain() {
    this.props.reportFrame('triedAgain')
    this.loadAnew()
  },
  /** Loads the application again, at the address that counts now. Until it tells another size, it keeps its last one. */
  loadAnew() {
    this.setState({ ...start(this.findAddress(), this.state.tries + 1), overlay: 'preloader' })
  },
  /**
   * Back in Safari, an application that was on its way never comes: see `page/startWatch.ts`. Hidden workers needn't say that
   * they are there.
   */
  resume() {
    if (this.met?.src && !this.state.isAlive && !this.isTPAWorker?.()) this.loadAnew()
  },
  /** Loads the application where the page's address leads now. It may have moved by itself, so its frame is a new one. */
  followAddress() {
    this.setState(start(this.findAddress(), this.state.tries + 1))
  },
  dismiss() {
    this.setState({ isDismissed: true })
  },

  setAppIsAlive() {
    this.isLost = false
    if (!this.state.isAlive) this.props.reportFrame('alive')
    this.stopWaiting()
    this.setState({ isAlive: true, overlay: undefined })
  },

  // ---- The look

  setFullScreen(isFullScreen: boolean, page?: NavigationInfo) {
    if (isFullScreen === Boolean(this.state.isFullScreen)) return
    // The page is hidden meanwhile, which takes it back to its top.
    if (isFullScreen)
      this.covered = { page, left: window.scrollX, top: scrollPlaceOf(window), focus: document.activeElement }
    else {
      const { page: before, left, top } = this.covered
      const place = page === before ? { left, top } : { top: page?.restoreScrollTo ?? 0 }
      requestAnimationFrame(() => moveWindow(window, place))
    }
    this.setState({ isFullScreen }, this.moveFocus)
    this.registerReLayout()
  },
  /** Keys and screen readers go where the visitor looks, and back. A hidden frame can't take the focus itself. */
  moveFocus() {
    const frame = this.getIframe()
    const isInside = document.activeElement === frame
    if (isInside === Boolean(this.state.isFullScreen)) return
    const target = isInside ? (this.covered.focus as HTMLElement | null) : frame
    target?.focus({ preventScroll: true })
  },
  rootStyle(): Record<string, unknown> {
    const { looks, style } = this.props
    if (looks.phoneMode) return this.phoneStyle()
    const { isAlive, overlay, tries, width, height, ignoreAnchors } = this.state
    // While it loads anew, the place stays as visible as it was.
    const isShown = isAlive || overlay || looks.isEarly || looks.notice !== undefined || tries > 0
    const isWanted = !ignoreAnchors && (height || (height === 0 && this.isZeroHeightAllowed?.()))
    const own = isWanted ? height : style?.['height']
    return {
      overflow: ignoreAnchors ? 'visible' : 'hidden',
      ...(!isShown && { visibility: 'hidden' }),
      ...((typeof own === 'number' || typeof own === 'string') && {
        height: own,
        minHeight: typeof own === 'number' ? Math.max(own, looks.minHeight) : own,
      }),
      ...(width !== undefined && width !== null && { width, minWidth: width }),
    }
  },
  /** The chat on a phone: the bar with quick actions opens it, and it fills the screen. */
  phoneStyle(): Record<string, unknown> {
    const { isFullScreen, width, height } = this.state
    if (isFullScreen) {
      const place = {
        position: 'fixed',
        top: 0,
        bottom: 0,
        left: 0,
        margin: 0,
        width: '100vw',
        minHeight: '100%',
        maxHeight: '100%',
      }
      return { display: 'block', ...place, zIndex: layers.fullScreenWidgets }
    }
    if (this.props.looks.phoneMode === 'hidden') return { display: 'none' }
    const place = { position: 'absolute', justifySelf: 'end', alignSelf: 'end' }
    return width && height ? { ...place, width, height } : {}
  },
  frameProps(): object {
    const { height, ignoreAnchors } = this.state
    return {
      scrolling: this.props.looks.isFullPage ? 'yes' : 'no',
      style: {
        // There, the element around it has no place of its own. Below an open chat, room for letters would be a gap.
        ...(this.props.isResponsive && { position: 'relative', verticalAlign: 'top' }),
        ...(ignoreAnchors && { height, zIndex: 1001 }),
      },
    }
  },
  overlayElement() {
    const { overlay, isDismissed } = this.state
    const { notice, isOnPhone } = this.props.looks
    if (notice !== undefined) return this.messageElement(notice)
    if (!overlay || isDismissed || this.isTPAWorker?.()) return 'remove'
    if (overlay === 'preloader') {
      const type = `${FRAMES}.TPAPreloaderOverlay`
      return { children: this.createChildComponent({ id: 'preloaderOverlay' }, type, 'preloaderOverlay') }
    }
    return isOnPhone
      ? this.messageElement("Can't see the content? ", 'Tap to reload.')
      : this.messageElement('To view this content, click ', 'reload.')
  },
  messageElement(text: string, reload?: string) {
    const data = {
      id: 'unavailableMessageOverlay',
      text,
      reload,
      reloadFunc: this.tryAgain,
      hideOverlayFunc: this.dismiss,
    }
    const type = `${FRAMES}.TPAUnavailableMessageOverlay`
    return { children: this.createChildComponent(data, type, 'unavailableMessageOverlay') }
  },
  /** Some addresses only the browser can complete, and then it adds the frame. */
  isToCome(): boolean {
    const { isOnServer, looks } = this.props
    return isOnServer && looks.hasProgram && this.state.address === undefined
  },
  hasFrame(): boolean {
    const { hasFrame, notice } = this.props.looks
    const { address, overlay } = this.state
    const isThere = address !== undefined || this.isToCome()
    return hasFrame && notice === undefined && isThere && overlay !== 'unresponsive'
  },
  getSkinProperties() {
    const { looks } = this.props
    const { address, ignoreAnchors } = this.state
    const hasFrame = this.hasFrame()
    return {
      '': {
        tagName: hasFrame ? 'quv-iframe' : 'div',
        style: this.rootStyle(),
        'data-has-iframe': String(hasFrame),
        ...(this.isToCome() && { 'data-is-empty': true }),
        'data-ignore-anchors': String(Boolean(ignoreAnchors)),
        // Who reloads the page below finds his place there: see `scrollPlaceOf`.
        ...(this.state.isFullScreen && { 'data-full-screen': String(this.covered.top) }),
        ...(looks.isFullPage && { 'data-full-page': looks.isInPreview ? 'preview' : 'site' }),
        ...(hasFrame && {
          'data-is-tpa': 'true',
          'data-widget-id': looks.widgetId,
          'data-app-definition-id': looks.appDefinitionId,
        }),
      },
      iframe: (hasFrame && address
        ? this.frameElement(address, this.frameProps(), this.state.tries)
        : 'remove') as never,
      overlay: this.overlayElement() as never,
    }
  },
})

export const TPAWidget = defineComponent({
  displayName: 'TPAWidget',
  statics: { compType: `${FRAMES}.TPAWidget` },
  mixins: [appFrame],
})
/** A widget that keeps its place in the window. */
export const TPAGluedWidget = defineComponent({
  displayName: 'TPAGluedWidget',
  statics: { compType: `${FRAMES}.TPAGluedWidget` },
  mixins: [appFrame],
  propTypes: { quvTopAdsHeight: keys.QuvAds.quvTopAdsHeight },
  isZeroHeightAllowed: () => true,
  transformRefData(parts: Record<string, Record<string, unknown>>) {
    const { compProp, looks, quvTopAdsHeight } = this.props
    const { placement, horizontalMargin, verticalMargin } = compProp ?? {}
    const root = parts['']!
    // What stood out of a small window, or behind the banner of free sites, could never be reached. Percentages leave out
    // the window's scroll bars.
    const style = root['style'] as Record<string, unknown>
    const room = { Width: '100%', Height: `100% - ${quvTopAdsHeight}px` }
    for (const [side, most] of Object.entries(room)) {
      const smallest = style[`min${side}`]
      if (typeof smallest === 'number')
        Object.assign(style, { [`min${side}`]: `min(${smallest}px, ${most})`, [`max${side}`]: `calc(${most})` })
    }
    // Its application may have been removed.
    if (!looks.appDefinitionId) root['style'] = { display: 'none' }
    Object.assign(root, {
      'data-placement': placement ?? looks.placement,
      'data-horizontal-margin': horizontalMargin,
      'data-vertical-margin': verticalMargin,
    })
  },
})
/** A hidden frame that only works. */
export const TPAWorker = defineComponent({
  displayName: 'TPAWorker',
  statics: { compType: 'tpa.viewer.classes.TPAWorker' },
  mixins: [appFrame],
  isTPAWorker: () => true,
  transformRefData(parts: Record<string, Record<string, unknown>>) {
    Object.assign(parts['']!, { style: { display: 'none' } })
  },
})

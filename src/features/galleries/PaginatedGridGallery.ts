// Pictures in a grid, page by page. Over the one that the pointer is on lie its texts, and a layer that opens or follows it.
import { createElement, Fragment, type VNode } from 'preact'
import { Image } from '../../components/media/Image'
import {
  compStateMixin, createChildComponentMixin, defineComponent, getAvailableRowsNumber, getCounterText, getDorvoTypesByDefinition,
  getNextPageItemIndex, getNumberOfDisplayedRows, getPageItems, getPrevPageItemIndex, keyboardInteractions, keys,
} from '../../componentsCore'
import { lateKeys } from '../../componentsCore/latePropKeys'
import { renderLink } from '../../helpers/addresses/links'
import type { Size } from '../../helpers/pictures'
import { getSkinHeightDiff, getSkinWidthDiff } from '../../skins'
import { galleryAutoPlayMixin } from './autoPlay'
import { getItemPosition, getItemSize } from './geometry'
import { clickActionOf, coverStyle, itemLink, itemsOf, noDrag, reportItemClick, type GalleryItem } from './items'
import { turnPage } from './pageTurn'

const defaults = {
  numCols: 3, maxRows: 3, margin: 0, transition: 'seq_crossFade_All', transDuration: 1, showNavigation: true, showCounter: true,
}
interface GridProperties extends Readonly<typeof defaults> {
  isHidden?: boolean
  goToLinkText?: string
}
type PageName = 'curr' | 'next' | 'prev'
type Done = () => void
interface Move {
  isBackwards: boolean
  done?: Done | undefined
}
interface State {
  /** The first item of the page. */
  currentIndex: number
  hoveredId: string
  $animationInProcess: '' | 'animationInProcess'
  $touchRollOverSupport: 'touchRollOut' | 'touchRollOver'
  /** Few visitors leaf back, so those pictures come when one is about to. */
  isBackWanted: boolean
  arriving: PageName | ''
}
/** Between two moves that were asked for at once. */
const BREATH = 100
const visibility = (isVisible: boolean) => (isVisible ? 'visible' : 'hidden')

export const PaginatedGridGallery = defineComponent({
  displayName: 'PaginatedGridGallery',
  statics: {
    compType: 'wysiwyg.viewer.components.PaginatedGridGallery',
    behaviors: { nextSlide: { methodName: 'next', params: ['callback'] }, prevSlide: { methodName: 'prev', params: ['callback'] } },
  },
  mixins: [
    createChildComponentMixin, galleryAutoPlayMixin,
    compStateMixin(({ currentIndex, $slideshow }: { currentIndex: number; $slideshow: string }) => ({
      currentIndex, isPlaying: $slideshow === 'autoplayOn',
    })),
  ],
  propTypes: {
    ...getDorvoTypesByDefinition(Image),
    linkRenderInfo: keys.Link.renderInfo, rootNavigationInfo: keys.Component.rootNavigationInfo, shouldRenderSrc: keys.Media.shouldRenderSrc,
    sendAction: keys.Behaviors.handleAction, windowTouchEvents: lateKeys.SiteAspects.windowTouchEvents, animations: lateKeys.animations,
    isTabletDevice: keys.Device.isTabletDevice, prefersReducedMotion: lateKeys.Accessibility.prefersReducedMotion,
  },
  members: {} as { isTurning?: boolean; waiting?: Move[]; timingIndex?: number },
  getInitialState: (): State => ({
    currentIndex: 0, hoveredId: '', $animationInProcess: '', $touchRollOverSupport: 'touchRollOut', isBackWanted: false, arriving: '',
  }),

  componentDidMount() {
    this.props.windowTouchEvents?.registerToWindowTouchEvent('touchStart', this)
  },
  componentWillUnmount() {
    this.props.windowTouchEvents?.unregisterFromWindowTouchEvent('touchStart', this)
    this.waiting = []
  },

  getTransformedCssStates() {
    const { isMobileDevice, isTabletDevice, isMobileView } = this.props
    return {
      ...this.state,
      $itemSelection: this.hovered() ? 'rollover' : 'idle',
      $mobile: isMobileDevice || isTabletDevice?.() ? 'mobile' : 'notMobile',
      $displayDevice: isMobileView ? 'mobileView' : 'desktopView',
      $showAutoPlayButton: this.shouldShowAutoPlay() ? 'showPlayButton' : 'hidePlayButton',
      $link: this.hovered()?.link ? 'link' : 'noLink',
    }
  },

  properties(): GridProperties {
    const given = Object.entries(this.props.compProp ?? {}).filter(([, value]) => value !== undefined && value !== null)
    return { ...defaults, ...Object.fromEntries(given) }
  },
  grid(): { columns: number; maxRows: number } {
    const { numCols, maxRows } = this.properties()
    return { columns: Math.max(1, numCols), maxRows }
  },
  items(): readonly GalleryItem[] {
    return itemsOf(this.props.compData)
  },
  hovered(): GalleryItem | undefined {
    return this.state.hoveredId ? this.items().find(({ id }) => id === this.state.hoveredId) : undefined
  },
  differences(): { widthDiff: number; heightDiff: number } {
    const skin = this.props.skin ?? ''
    return { widthDiff: getSkinWidthDiff(skin), heightDiff: getSkinHeightDiff(skin) }
  },
  /** As it was laid out, else as it was designed. */
  gallerySize(): Size {
    const root: HTMLElement | undefined = this.refs['']
    const { width, height } = this.props.style ?? {}
    const number = (length: unknown): number => (typeof length === 'number' ? length : Number.parseFloat(String(length)) || 0)
    return { width: root?.offsetWidth || number(width), height: root?.offsetHeight || number(height) }
  },
  itemSize(): Size {
    const { columns, maxRows } = this.grid()
    const rows = Math.max(1, getAvailableRowsNumber({ columns, maxRows }, this.items().length))
    return getItemSize(this.gallerySize(), { columns, rows, margin: this.properties().margin, ...this.differences() })
  },

  pageStart(page: PageName): number {
    const { currentIndex } = this.state
    const count = this.items().length
    if (page === 'curr') return currentIndex < count ? currentIndex : 0
    return (page === 'next' ? getNextPageItemIndex : getPrevPageItemIndex)(currentIndex, this.grid(), count)
  },

  getSkinProperties() {
    const { id } = this.props
    const { showNavigation, showCounter, isHidden, margin } = this.properties()
    const { columns, maxRows } = this.grid()
    const { widthDiff, heightDiff } = this.differences()
    const hasPages = this.pageStart('next') !== this.pageStart('curr')
    const isNavigable = showNavigation && hasPages && !isHidden
    const own = { 'data-gallery-id': id }
    return {
      '': {
        ...this.restingProps(), onMouseLeave: this.leave, onSwipeLeft: () => this.next(), onSwipeRight: () => this.prev(),
        'data-height-diff': heightDiff, 'data-width-diff': widthDiff, 'data-num-cols': columns, 'data-margin': margin,
        'data-max-rows': maxRows, 'data-is-mesh': Boolean(this.props.isMeshLayoutMechanism),
      },
      itemsContainer: {
        ...own, children: this.pages(), style: { position: 'relative', width: `calc(100% - ${widthDiff}px)`, height: `calc(100% - ${heightDiff}px)` },
      },
      buttonPrev: this.turnButton(true, isNavigable),
      buttonNext: this.turnButton(false, isNavigable),
      counter: {
        ...own, children: getCounterText(this.pageStart('curr'), this.grid(), this.items().length),
        style: { visibility: visibility(showCounter && !isHidden && this.items().length > 0) },
      },
      autoplay: { ...this.autoPlayButtonProps(), onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton },
      textWrapper: own,
      ...this.rollover(),
    }
  },

  turnButton(isBackwards: boolean, isVisible: boolean): Record<string, unknown> {
    const [key, label] = isBackwards ? ['Gallery_AriaLabel_Previous', 'Previous'] : ['Gallery_AriaLabel_Next', 'Next'] as const
    const prepare = isBackwards ? { onMouseEnter: this.wantBack, onFocus: this.wantBack, onTouchStart: this.wantBack } : {}
    return {
      ...prepare, 'data-gallery-id': this.props.id, role: 'button', tabIndex: 0,
      'aria-label': this.props.getTranslatedAriaLabel?.('AriaLabels', key!, label!) ?? label,
      onKeyDown: keyboardInteractions.activateBySpaceOrEnterButton,
      onClick: (event: Event) => {
        event.stopPropagation()
        this.turn({ isBackwards })
      },
      style: { visibility: visibility(isVisible) },
    }
  },
  wantBack() {
    if (!this.state.isBackWanted) this.setState({ isBackWanted: true })
  },

  // ---- The pictures

  pages(): VNode[] {
    const [current, next, previous] = (['curr', 'next', 'prev'] as const).map(page => this.pageStart(page))
    return [
      ...(next !== current ? this.page('next') : []),
      ...(previous !== current && previous !== next ? this.page('prev') : []),
      ...this.page('curr'),
    ]
  },
  page(page: PageName): VNode[] {
    const size = this.itemSize()
    const { columns } = this.grid()
    const { margin } = this.properties()
    const start = this.pageStart(page)
    return getPageItems(this.items(), start, this.grid()).map((item, at) =>
      this.gridItem(item, start + at, page, { ...getItemPosition(at, size, { columns, margin }), ...size }),
    )
  },
  gridItem(item: GalleryItem, imageIndex: number, page: PageName, box: Size & { left: number; top: number }): VNode {
    const { id, shouldRenderSrc } = this.props
    const { arriving, isBackWanted } = this.state
    const isShown = page === 'curr' || page === arriving
    const isAsked = page !== 'prev' || isBackWanted || isShown
    const hover = (): void => this.hover(item)
    const picture = this.createChildComponent(item, 'core.components.Image', 'img', {
      id: `${id}${item.id}image`, ref: `${item.id}image`, containerId: `${id}${item.id}`,
      imageData: { ...item, alt: item.alt || item.title, uri: isAsked ? item.uri : '' },
      containerWidth: Math.round(box.width), containerHeight: Math.round(box.height), displayMode: 'fill', quvImageLayout: true,
      shouldRenderSrc: shouldRenderSrc && page === 'curr', style: { position: 'relative', width: '100%', height: '100%' },
    })
    return createElement('div', {
      key: item.id, id: `${id}${item.id}`, 'data-gallery-id': id, 'data-page-desc': page, 'data-query': item.id, 'data-image-index': imageIndex,
      onMouseEnter: hover, onFocus: hover, onKeyDown: this.openByKey,
      onTouchStart: () => {
        hover()
        this.setState({ $touchRollOverSupport: 'touchRollOver' })
      },
      ...(page === 'curr' && this.isClickable(item) && { tabIndex: 0, role: 'link', 'aria-label': item.title || item.alt }),
      style: { ...box, position: 'absolute', overflow: 'hidden', visibility: visibility(isShown) },
    } as object, picture)
  },
  isClickable(item: GalleryItem): boolean {
    const action = clickActionOf(this.props.compProp)
    return action === 'zoomMode' || (action === 'goToLink' && Boolean(item.link)) || Boolean(this.props.compActions?.['itemClicked'])
  },
  /** What lies over the picture answers to the pointer, so a key clicks that. */
  openByKey(event: KeyboardEvent) {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    document.getElementById(`${this.props.id}catcher`)?.click()
  },

  // ---- What lies over the one that the visitor is at

  hover(item: GalleryItem) {
    if (item.id === this.state.hoveredId || this.isTurning) return
    if (this.props.isMeshLayoutMechanism) this.registerReLayout()
    this.setState({ hoveredId: item.id })
  },
  leave() {
    this.isVisited = false
    this.setState({ hoveredId: '' })
  },
  onWindowTouchStart({ target }: { target: Element | null }) {
    if (this.state.$touchRollOverSupport !== 'touchRollOver') return
    const isOwn = [target, target?.parentElement].some(element => element?.getAttribute('data-gallery-id') === this.props.id)
    if (isOwn) return
    this.leave()
    this.setState({ $touchRollOverSupport: 'touchRollOut' })
  },

  rollover(): Record<string, Record<string, unknown>> {
    const { id } = this.props
    const item = this.hovered()
    const own = { 'data-gallery-id': id }
    return {
      rolloverHolder: { ...own, 'data-hovered-image-id': item?.id ?? '', style: { cursor: 'pointer', ...this.rolloverPlace(item) } },
      title: { children: item?.title ?? '' },
      description: { children: item?.description ?? '' },
      link: createElement(Fragment, null, item && this.catcher(item), this.textLink(item)) as unknown as Record<string, unknown>,
    }
  },
  rolloverPlace(item: GalleryItem | undefined): Record<string, unknown> {
    const at = item ? getPageItems(this.items(), this.pageStart('curr'), this.grid()).indexOf(item) : -1
    if (at < 0) return { visibility: 'hidden' }
    const size = this.itemSize()
    const { left, top } = getItemPosition(at, size, { columns: this.grid().columns, margin: this.properties().margin })
    return { visibility: 'visible', position: 'absolute', padding: 0, left: left + this.differences().widthDiff / 2, top, ...size }
  },
  textLink(item: GalleryItem | undefined): VNode {
    const { id, styleId, linkRenderInfo, rootNavigationInfo } = this.props
    const link = item?.link && renderLink(item.link, linkRenderInfo, rootNavigationInfo ?? undefined)
    const isShown = link && clickActionOf(this.props.compProp) !== 'goToLink'
    return createElement('a', {
      key: 'link', id: `${id}link`, className: `${styleId}link`, 'data-gallery-id': id, ...link,
      style: { display: isShown ? 'block' : 'none' },
    } as object, link ? (this.properties().goToLinkText ?? 'Go to link') : undefined)
  },
  catcher(item: GalleryItem): VNode {
    const { id, compData } = this.props
    const action = clickActionOf(this.props.compProp)
    const link = itemLink(item, action, { ...this.props, galleryDataId: compData?.id ?? '', galleryId: id })
    return createElement('a', {
      key: 'catcher', id: `${id}catcher`, ...noDrag, 'data-gallery-id': id, tabIndex: -1, 'aria-hidden': true, href: '#', ...link,
      ...(!link && { onClick: (event: Event) => this.reportClick(event, item) }),
      style: { ...coverStyle(link ? 'pointer' : 'default'), display: 'block' },
    } as object)
  },
  reportClick(event: Event, item: GalleryItem) {
    const { sendAction, rootId, now, id } = this.props
    event.preventDefault()
    event.stopPropagation()
    reportItemClick({ handleAction: sendAction, rootId, now }, id, item, this.state.currentIndex)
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
    // With two pages the one before is also the next.
    const arriving = target === this.pageStart('next') ? 'next' : page
    this.isTurning = true
    this.registerReLayout()
    this.setState({ arriving, hoveredId: '', $animationInProcess: 'animationInProcess' }, () => void this.play(move, target, arriving))
  },
  async play({ isBackwards, done }: Move, target: number, arriving: PageName) {
    const { transition, transDuration, margin } = this.properties()
    const { animations, prefersReducedMotion } = this.props
    const { columns, maxRows } = this.grid()
    const { width, height } = this.gallerySize()
    const { widthDiff, heightDiff } = this.differences()
    const { clear, timingIndex } = await turnPage({
      animator: animations, transition, duration: prefersReducedMotion ? 0 : transDuration, isBackwards, columns,
      rows: getNumberOfDisplayedRows({ columns, maxRows }, this.items().length), timingIndex: this.timingIndex ?? 0,
      source: this.elementsOf('curr'), destination: this.elementsOf(arriving), item: this.itemSize(),
      grid: { width: width - widthDiff + margin, height: height - heightDiff + margin },
    })
    this.timingIndex = timingIndex
    this.setState({ currentIndex: target, arriving: '', $animationInProcess: '' }, () => {
      clear()
      this.isTurning = false
      this.updateAutoplayState()
      done?.()
      const following = this.waiting?.shift()
      if (following) this.setTimeoutNamed('following', () => this.turn(following), BREATH)
    })
  },
  elementsOf(page: PageName): HTMLElement[] {
    const { itemsContainer } = this.refs as Partial<Record<string, HTMLElement>>
    return [...(itemsContainer?.children ?? [])].filter(child => child.getAttribute('data-page-desc') === page) as HTMLElement[]
  },
})

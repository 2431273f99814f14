// Mixins for the frames that external packages draw. They are our own ones, with more functions that packages know by
// name. The component says where its program is, with `getBaseUrl`.
import { defineMixin, keys } from '../../componentsCore'
import { applicationFrames } from '../../features/applicationFrames'
import { ALIVE_TIMEOUT, appFrame, OVERLAY_GRACE } from '../../features/applicationFrames/AppFrame'
import { frameAddress } from '../../features/applicationFrames/address'
import { frameOf } from '../../features/applicationFrames/frame'
import { frameApi } from '../../features/applicationFrames/frameApi'
import { tellPlaces } from '../../features/applicationFrames/scrollReports'
import { siteEvents } from '../../features/applicationFrames/siteEvents'
import type { Position } from '../../features/scrolling'
import { tellFrame } from '../../frames/door'
import { decoded } from '../../helpers/addresses/address'
import { own } from '../../helpers/records'
import { editMode } from '../../view-model/site/renderFlags'
import { runningSite } from '../siteData/runningSite'
import { viewer } from '../viewer'
import { utils } from './lookups'
import { type AddressRecord, TPAUrlBuilder } from './urlBuilder'

type Query = Record<string, string | number | boolean>

/** What a component can leave out of its frame's address, besides the address's own query. The rest is always there. */
const optional = 'compId viewerCompId deviceType instance locale viewMode cacheKiller externalId pageId height'
/** An address with only some of its parameters. All else in it stays as it is. */
const withParams = (address: string, isWanted: (name: string) => boolean): string =>
  address.replace(/^[^#]*/, place =>
    place.replace(/([?&])([^=&]*)[^&]*/g, (pair, sign, name) => (isWanted(decoded(name)) ? pair : sign)),
  )

const tpaUrlBuilder = defineMixin({
  members: {} as {
    getBaseUrl?(): string
    mutateIframeUrlQueryParam?(query: Query): Query
    mutateIframeSrc?(address: AddressRecord): AddressRecord
  },
  getViewMode: () => viewer()?.$read(editMode),
  buildUrl(base: string, kept: readonly string[] = []): string {
    const site = viewer()
    const isKept = (name: string): boolean => !kept.length || kept.includes(name)
    const whole = site && frameAddress(site.$read, this.props.id, { address: withParams(base, isKept) })
    if (!whole) return ''
    return new TPAUrlBuilder(withParams(whole, name => isKept(name) || !optional.split(' ').includes(name)))
      .addMultipleQueryParams(this.mutateIframeUrlQueryParam?.({}))
      .mutateIframeSrc(this.mutateIframeSrc)
      .build()
  },
  findAddress(): string | undefined {
    return this.buildUrl(this.getBaseUrl?.() ?? '') || undefined
  },
})

interface Message {
  waitForIFrameToLoad?: boolean
}
interface MemberRequest {
  callback(answer: { authResponse: true; data: unknown }): void
}
const isKind = (name: string): name is keyof typeof siteEvents => Object.hasOwn(siteEvents, name)

const tpaCompApi = defineMixin({
  mixins: [frameApi],
  propTypes: {
    getApplication: keys.getClientSpecMapEntry,
    aspectData: keys.TPA.data,
    pageId: keys.Component.pageId,
    getMemberDetails: keys.SiteMembersDorvoTypes.getMemberDetails,
  },
  members: {} as { hasLoaded?: boolean; heldBack: Message[] },
  getInitialState: (): { shouldGetSiteMemberDetails?: MemberRequest | undefined } => ({}),
  componentWillMount() {
    this.heldBack = []
  },
  componentDidMount() {
    // On a page without frames of ours, nobody else wants the code that answers applications.
    void viewer()?.$load(applicationFrames)
    const frame = this.getIframe()
    frame?.addEventListener('load', () => {
      // A frame without an address has loaded, too.
      if (!frame.src) return
      this.hasLoaded = true
      this.heldBack.splice(0).forEach(message => this.sendPostMessage(message))
    })
  },
  componentDidUpdate() {
    this.checkIfNeedToSendMemberData()
  },
  /** Some messages are only understood when the program in the frame is there. */
  sendPostMessage(message: Message) {
    if (message.waitForIFrameToLoad && !this.hasLoaded) return void this.heldBack.push(message)
    const frame = this.getIframe()
    if (frame) tellFrame(frame, JSON.stringify(message))
  },
  getAppData() {
    return this.props.getApplication(String(this.props.compData?.['applicationId'])) ?? {}
  },
  getDeviceType(): 'mobile' | 'desktop' {
    const { looks, aspectData } = this.props
    return looks.isOnPhone || aspectData.queryParams['deviceTypeForTPA'] === 'mobile' ? 'mobile' : 'desktop'
  },
  getPageId() {
    return this.props.pageId
  },
  hasOrigComponent(): boolean {
    return Boolean(this.props.compData?.['origCompId'])
  },

  isEventSupported: isKind,
  /** Packages only name the event. Our own handlers bring what ends it. */
  startListen(kind: string, end?: () => void) {
    const site = viewer()
    const ending =
      end ??
      (site && isKind(kind) && siteEvents[kind]({ site, frame: frameOf(this.props.id, this as never, site.$read) }))
    if (!ending) return
    this.stopListen(kind)
    this.wishes.set(kind, ending)
  },

  /** An application that asks for the member's details gets them as soon as they are known. */
  setSiteMemberDataState(request?: MemberRequest) {
    this.setState({ shouldGetSiteMemberDetails: request })
  },
  checkIfNeedToSendMemberData() {
    const request = this.state.shouldGetSiteMemberDetails
    const data = request && this.props.getMemberDetails?.()
    if (!data) return
    this.setSiteMemberDataState()
    request.callback({ authResponse: true, data })
  },
})

type Style = Readonly<Record<string, unknown>>
/** What components ask about their frame, and what they may tell it to do. */
const tpaCompBase = defineMixin({
  mixins: [appFrame, tpaCompApi],
  propTypes: {
    isHorizontallyDocked: keys.Component.isHorizontallyDocked,
    pageStub: keys.Component.pageStub,
    currentUrl: keys.currentUrl,
  },
  members: {} as { mutateSkinProperties?(parts: Parts): Parts; mutateInitialState?(state: object): object },
  ALIVE_TIMEOUT,
  OVERLAY_GRACE,
  getInitialState() {
    const { style, compData } = this.props
    const sizes = { initialWidth: style?.['width'], initialHeight: style?.['height'] }
    const state = { ...sizes, externalId: compData?.['referenceId'], showOverlay: true, registeredEvents: [] }
    return this.mutateInitialState?.(state) ?? state
  },
  transformRefData(parts: Parts) {
    Object.assign(parts, this.mutateSkinProperties?.(parts))
  },
  /** A page that the visitor has left isn't drawn again. */
  componentSpecificShouldUpdate: ({ pageStub }: { pageStub?: boolean }): boolean => !pageStub,

  isUnderMobileView(): boolean {
    return this.props.looks.isOnPhone
  },
  isNotWorker(): boolean {
    return !this.isTPAWorker?.()
  },
  isCompInClientSpecMap(): boolean {
    return Boolean(this.props.looks.appDefinitionId)
  },
  getWidgetId() {
    return this.props.looks.widgetId
  },
  /** The address that a developer tries for this widget. */
  getTPAOverrideUrl(name: string, widgetId: string): string | undefined {
    return own(utils.getTpaOverrideMap(this.props.currentUrl, name, viewer()?.$read(runningSite)), widgetId)
  },
  getEcomParams(): string | undefined {
    const isShop = this.props.looks.appDefinitionId === utils.Constants.ECOM.APP_DEF_ID
    return isShop ? this.props.currentUrl.query['ecom-tpa-params'] : undefined
  },

  shouldRenderIframe(): boolean {
    return this.hasFrame()
  },
  /** Frames get their addresses after the layout. */
  shouldRenderIframeWithSrc: () => false,
  isTPASupportedInSSRWarmup(): boolean {
    return this.props.looks.isEarly
  },
  startTPAPendingPhase() {
    this.awaitApplication()
  },
  showUnresponsiveOverlay() {
    if (!this.state.isAlive) this.giveUp()
  },
  reportPerformanceBiEvent(event: object, more: object = {}) {
    const { looks, id } = this.props
    const { appDefinitionId, widgetId } = looks
    viewer()?.$call('reportBI', event as never, { compId: id, appDefinitionId, widgetId, ...more })
  },

  // Only the chat may fill the screen of a phone.
  enterFullScreen(done?: () => void) {
    if (!this.props.looks.phoneMode) return
    this.setFullScreen(true)
    done?.()
  },
  exitFullScreen(done?: () => void) {
    this.setFullScreen(false)
    done?.()
  },

  getCompHeight() {
    const { height, ignoreAnchors } = this.state
    const own = this.props.style?.['height']
    return ignoreAnchors || (!height && !this.isZeroHeightAllowed?.()) ? own : (height ?? own)
  },
  getCompWidth() {
    return this.state.width ?? this.props.style?.['width']
  },
  getCommonStyle(): Style {
    const [width, height] = [this.getCompWidth(), this.getCompHeight()]
    const { minHeight } = this.props.looks
    return {
      width,
      height,
      minWidth: width,
      minHeight: typeof height === 'number' ? Math.max(height, minHeight) : height,
    }
  },
  getCompRootStyle(style?: Style): Style {
    return { ...style, ...this.rootStyle() }
  },
  getIframeDimensions(): Style {
    if (this.state.isFullScreen) return { width: '100%', height: '100%' }
    const { height, ignoreAnchors } = this.state
    return { ...(this.props.isHorizontallyDocked && { width: '100%' }), ...(height && ignoreAnchors && { height }) }
  },
  allowScrolling(): 'yes' | 'no' {
    return this.props.looks.isFullPage ? 'yes' : 'no'
  },
  /** Tells the application where its frame is now. */
  onScroll(position: Position) {
    const site = viewer()
    if (site) tellPlaces(site, [frameOf(this.props.id, this as never, site.$read)], position)
  },
  /** The frame is measured for each report, so there is nothing to forget. */
  onResize() {},
  onKeyDown({ charCode, keyCode }: KeyboardEvent) {
    this.sendPostMessage({ intent: 'addEventListener', eventType: 'KEY_DOWN', params: { charCode, keyCode } })
  },
  onKeyUp({ charCode, keyCode }: KeyboardEvent) {
    this.sendPostMessage({ intent: 'addEventListener', eventType: 'KEY_UP', params: { charCode, keyCode } })
  },
})
type Parts = Record<string, Record<string, unknown>>

export const tpaMixins = { tpaUrlBuilder, tpaCompApi, tpaCompBase }

// The frame of an application's own page.
import { defineComponent, defineMixin, keys } from '../../componentsCore'
import { toUrl } from '../../helpers/addresses/address'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { appFrame } from './AppFrame'
import type { WantedSize } from './frame'
import { isSamePlace, placeKey, type SectionPlace } from './sections'

/** In milliseconds: so long an application that is there may still show only that it loads. */
const LOADING = 5_000

const section = defineMixin({
  mixins: [appFrame],
  propTypes: {
    place: keys.TPA.sectionPlace,
    enterOverflowHiddenMode: keys.enterOverflowHiddenMode,
    exitOverflowHiddenMode: keys.exitOverflowHiddenMode,
  },
  members: {} as {
    /** Where the application is. It stays there while the visitor is on another page. */
    place: SectionPlace | null
    /** Where the application went by itself, while the page's address doesn't say so yet. */
    ownWays: SectionPlace[]
    isHoldingSite: boolean
    /** How high the application was at each place. */
    heights: Map<string, WantedSize['height']>
  },
  /** `room` is what the frame keeps of the page while the application loads for who comes back. */
  getInitialState: (): { room?: number | undefined } => ({}),
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPASectionSkin',

  componentWillMount() {
    this.place = this.props.place
    this.ownWays = []
    this.heights = new Map()
    this.holdSite(this.props.looks.holdsSite)
  },
  componentDidMount() {
    // After a reload, too, the visitor returns to where he was.
    if (history.state?.latestScrollY) this.keepRoom(this.props.style?.['height'])
    // He may have gone back while the code for this came. The server's frame is at the place before.
    const { src, dataset } = this.getIframe() ?? {}
    const adopted = src || dataset?.['src'] || dataset?.['next']
    const pathOf = (address?: string) => toUrl(address, location.href)?.pathname
    if (adopted && pathOf(adopted) !== pathOf(this.state.address)) this.followAddress()
  },
  componentWillUnmount() {
    if (!this.props.isOnServer) this.holdSite(false)
  },
  componentWillReceiveProps({ place, looks }) {
    this.holdSite(looks.holdsSite)
    if (!place || isSamePlace(place, this.place)) return
    this.place = place
    const way = this.ownWays.findIndex(own => isSamePlace(own, place))
    this.ownWays.splice(0, way < 0 ? Infinity : way + 1)
    if (way >= 0) return
    this.followAddress()
    // Browsers let frames rest that nobody sees. Who comes back to the middle of a list would see only what is below the
    // frame, if that were still as low as the last page in it.
    const known = placeKey(place)
    if (this.heights.has(known)) this.resizeWindow({ height: this.heights.get(known) })
    this.keepRoom(this.heights.get(known))
  },
  componentDidUpdate(_, { isAlive }) {
    if (this.state.isAlive && !isAlive) this.setTimeoutNamed('loading', this.keepRoom, LOADING)
    const place = this.ownWays.at(-1) ?? this.place
    if (place && !this.isLow()) this.heights.set(placeKey(place), this.state.height)
  },

  /** Without a number, the frame is as high as the application says. */
  keepRoom(height?: unknown) {
    const room = typeof height === 'number' ? height : undefined
    this.clearTimeoutNamed('loading')
    if (room === this.state.room) return
    this.setState({ room })
    this.registerReLayout()
  },
  /**
   * Whether the application seems to show only that it loads. The frame would be above the window then, and rest before
   * the list is there. A list that has become shorter is still higher than the window.
   */
  isLow(): boolean {
    const { room = 0, height } = this.state
    return typeof height === 'number' && height < Math.min(room, window.innerHeight)
  },
  transformRefData(parts: Record<string, Record<string, unknown>>) {
    if (this.isLow()) Object.assign(parts['']!['style'] as object, { minHeight: this.state.room })
  },

  holdSite(isHolding: boolean) {
    if (isHolding && !this.isHoldingSite) this.props.enterOverflowHiddenMode()
    if (!isHolding && this.isHoldingSite) this.props.exitOverflowHiddenMode()
    this.isHoldingSite = isHolding
  },

  /** The application is there already, so its frame doesn't have to load again when the address follows. */
  keepAt(place: SectionPlace) {
    // Where the address says so already, no change will come.
    if (isSamePlace(place, this.ownWays.at(-1) ?? this.place)) return
    this.ownWays.push(place)
    this.keepRoom()
  },
})

export const TPASection = defineComponent({
  displayName: 'TPASection',
  statics: { compType: `${FRAMES}.TPASection` },
  mixins: [section],
})
export const TPAMultiSection = defineComponent({
  displayName: 'TPAMultiSection',
  statics: { compType: `${FRAMES}.TPAMultiSection` },
  mixins: [section],
})

// The frame of an application's own page.
import { defineComponent, defineMixin, keys } from '../../componentsCore'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { appFrame } from './AppFrame'
import type { WantedSize } from './frame'
import { isSamePlace, type SectionPlace } from './sections'

const keyOf = ({ state, params }: SectionPlace): string => JSON.stringify([state, params])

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
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPASectionSkin',

  componentWillMount() {
    this.place = this.props.place
    this.ownWays = []
    this.heights = new Map()
    this.holdSite(this.props.looks.holdsSite)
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
    const known = keyOf(place)
    if (this.heights.has(known)) this.resizeWindow({ height: this.heights.get(known) })
  },
  componentDidUpdate() {
    const place = this.ownWays.at(-1) ?? this.place
    if (place) this.heights.set(keyOf(place), this.state.height)
  },

  holdSite(isHolding: boolean) {
    if (isHolding && !this.isHoldingSite) this.props.enterOverflowHiddenMode()
    if (!isHolding && this.isHoldingSite) this.props.exitOverflowHiddenMode()
    this.isHoldingSite = isHolding
  },

  /** The application is there already, so its frame doesn't have to load again when the address follows. */
  keepAt(place: SectionPlace) {
    // Where the address says so already, no change will come.
    if (!isSamePlace(place, this.ownWays.at(-1) ?? this.place)) this.ownWays.push(place)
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

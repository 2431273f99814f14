// The frame of an application's own page.
import { defineComponent, defineMixin, keys } from '../../componentsCore'
import { FRAMES } from '../../view-model/structure/componentTypes'
import { appFrame } from './AppFrame'
import type { SectionPlace } from './sections'

const section = defineMixin({
  mixins: [appFrame],
  propTypes: {
    place: keys.TPA.sectionPlace,
    enterOverflowHiddenMode: keys.enterOverflowHiddenMode,
    exitOverflowHiddenMode: keys.exitOverflowHiddenMode,
    isOnServer: keys.TPA.isOnServer,
  },
  members: {} as {
    /** Where the application is. It stays there while the visitor is on another page. */
    place: SectionPlace | null
    /** Routes to which the application went by itself, while the page's address doesn't have them yet. */
    ownWays: string[]
    isHoldingSite: boolean
  },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.TPASectionSkin',

  componentWillMount() {
    this.place = this.props.place
    this.ownWays = []
    this.holdSite(this.props.looks.holdsSite)
  },
  componentWillUnmount() {
    if (!this.props.isOnServer) this.holdSite(false)
  },
  componentWillReceiveProps({ place, looks }) {
    this.holdSite(looks.holdsSite)
    const { place: before } = this
    if (!place || (place.state === before?.state && place.params === before.params)) return
    this.place = place
    const way = this.ownWays.indexOf(place.state)
    this.ownWays.splice(0, way < 0 ? Infinity : way + 1)
    if (way < 0) this.followAddress()
  },

  holdSite(isHolding: boolean) {
    if (isHolding && !this.isHoldingSite) this.props.enterOverflowHiddenMode()
    if (!isHolding && this.isHoldingSite) this.props.exitOverflowHiddenMode()
    this.isHoldingSite = isHolding
  },

  /** The application shows this route already, so its frame doesn't have to load again. */
  keepAt(state: string) {
    this.ownWays.push(state)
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

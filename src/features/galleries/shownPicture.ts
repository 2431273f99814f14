// Where a gallery stands. A visitor who comes back from the page of a picture finds it as he has left it.
import { defineMixin, keys, runTimeCompData } from '../../componentsCore'
import type { DataItem } from '../../page/records'
import { restingMixin } from './autoPlay'
import { itemsOf } from './items'

/** With fewer pictures than the visitor has passed, a gallery begins anew. */
const within = (compData: DataItem | null | undefined, index = 0): number =>
  index < itemsOf(compData).length ? index : 0

export const shownPictureMixin = defineMixin({
  mixins: [runTimeCompData, restingMixin],
  propTypes: { compProp: keys.Component.compProp, compData: keys.Component.compData },
  /** The index of the shown picture, or of the first one on the shown page. */
  getInitialState(): { currentIndex: number } {
    return { currentIndex: within(this.props.compData, this.props.compProp?.['shownIndex']) }
  },
  componentWillReceiveProps({ compData }) {
    const currentIndex = within(compData, this.state.currentIndex)
    if (currentIndex !== this.state.currentIndex) this.setState({ currentIndex })
  },
  /** Called after each change. What a gallery shows by itself changes again anyway. */
  keepPlace({ currentIndex, $slideshow }: { currentIndex: number; $slideshow: string }) {
    if (this.isVisited || $slideshow === 'autoplayOff') this.updateProps({ shownIndex: currentIndex })
  },
})

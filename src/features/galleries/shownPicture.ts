// Where a gallery stands. A visitor who comes back from the page of a picture finds it as he has left it.
import { defineMixin, keys, runTimeCompData } from '../../componentsCore'
import { restingMixin } from './autoPlay'

export const shownPictureMixin = defineMixin({
  mixins: [runTimeCompData, restingMixin],
  propTypes: { compProp: keys.Component.compProp },
  /** The index of the shown picture, or of the first one on the shown page. */
  getInitialState(): { currentIndex: number } {
    return { currentIndex: this.props.compProp?.['shownIndex'] ?? 0 }
  },
  /** Called after each change. What a gallery shows by itself changes again anyway. */
  keepPlace({ currentIndex, $slideshow }: { currentIndex: number; $slideshow: string }) {
    if (this.isVisited || $slideshow === 'autoplayOff') this.updateProps({ shownIndex: currentIndex })
  },
})

// A mixin for components whose content can grow after it was drawn: pictures arrive, and others put something in.
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'

export const growingMixin = defineMixin({
  propTypes: { registerReLayoutPending: keys.Layout.registerReLayoutPending },
  members: {} as { sizes?: ResizeObserver },

  componentDidMount() {
    const root = document.getElementById(this.props.id)
    if (!root || !('ResizeObserver' in window)) return
    this.sizes = new ResizeObserver(() => this.makeRoom())
    this.sizes.observe(root)
  },
  componentWillUnmount() {
    this.sizes?.disconnect()
  },
  /** What is below makes room. */
  makeRoom() {
    this.props.registerReLayoutPending?.(this.props.id)
  },
})

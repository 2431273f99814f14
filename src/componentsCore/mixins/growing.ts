// A mixin for components whose content can grow after it was drawn: pictures arrive, and others put something in.
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'

/** What is below makes room. */
export const growingMixin = defineMixin({
  propTypes: { registerReLayoutPending: keys.Layout.registerReLayoutPending },
  members: {} as { sizes?: ResizeObserver },

  componentDidMount() {
    const { id, registerReLayoutPending } = this.props
    const root = document.getElementById(id)
    if (!root || !('ResizeObserver' in window)) return
    this.sizes = new ResizeObserver(() => registerReLayoutPending?.(id))
    this.sizes.observe(root)
  },
  componentWillUnmount() {
    this.sizes?.disconnect()
  },
})

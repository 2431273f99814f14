// A mixin that lets site code listen to scrolling.
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'
import { compActionMixin } from './baseComp'

/** Starts the component's "scroll" action when the window scrolls. */
export const scrollMixin = defineMixin({
  mixins: [compActionMixin],
  propTypes: {
    windowScrollEventAspect: keys.SiteAspects.windowScrollEvent,
    compActions: keys.Component.compActions,
    isMobileView: keys.isMobileView,
  },
  getInitialState(): { $mobile?: string } {
    return this.props.isMobileView ? { $mobile: 'mobileView' } : {}
  },
  componentDidMount() {
    if (this.props.compActions?.scroll) this.props.windowScrollEventAspect?.registerToScroll(this)
  },
  // Only gaining or losing the action matters. If one scroll action replaces another, the
  // registration stays, as `handleAction` looks the action up at each event. Leaving goes through
  // the old props and joining through the new ones.
  componentWillReceiveProps(next) {
    const had = Boolean(this.props.compActions?.scroll)
    const has = Boolean(next.compActions?.scroll)
    if (had && !has) this.props.windowScrollEventAspect?.unregisterToScroll(this)
    if (has && !had) next.windowScrollEventAspect?.registerToScroll(this)
  },
  // Mirrors the condition for joining, so a component without a scroll action has nothing to undo.
  componentWillUnmount() {
    if (this.props.compActions?.scroll) this.props.windowScrollEventAspect?.unregisterToScroll(this)
  },
  // The position is renamed for the action: { x: 0, y: 120 } arrives as left 0 and top 120.
  onScroll({ x, y }: { x: number; y: number }, direction: string) {
    this.handleAction('scroll', { left: x, top: y, direction })
  },
})

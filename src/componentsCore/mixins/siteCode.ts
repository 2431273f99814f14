// Mixins that let site code change a component's data and listen to scrolling.
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'
import { compActionMixin } from './baseComp'

/** Lets a component change its own data. The changes last until the page is left. */
export const runTimeCompData = defineMixin({
  propTypes: {
    id: keys.Component.id,
    setRuntimeCompData: keys.DAL.setCompData,
    setRuntimeCompProps: keys.DAL.setCompProps,
  },
  updateData(data: object) {
    this.props.setRuntimeCompData?.(this.props.id, data)
  },
  updateProps(props: object) {
    this.props.setRuntimeCompProps?.(this.props.id, props)
  },
})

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
  componentWillReceiveProps(next) {
    const had = Boolean(this.props.compActions?.scroll)
    const has = Boolean(next.compActions?.scroll)
    if (had && !has) this.props.windowScrollEventAspect?.unregisterToScroll(this)
    if (has && !had) next.windowScrollEventAspect?.registerToScroll(this)
  },
  componentWillUnmount() {
    if (this.props.compActions?.scroll) this.props.windowScrollEventAspect?.unregisterToScroll(this)
  },
  onScroll({ x, y }: { x: number; y: number }, direction: string) {
    this.handleAction('scroll', { left: x, top: y, direction })
  },
})

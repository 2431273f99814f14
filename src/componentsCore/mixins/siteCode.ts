// What the site's own code can do with any component: change its data, and hear it scroll.
import { defineMixin } from '../defineComponent'
import { keys } from '../propKeys'
import { compActionMixin } from './baseComp'

/** Changes that last as long as the page. */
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

/** A "scroll" action that the site's code listens to. */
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

// A mixin that lets a component change its own data.
import { defineMixin } from '../defineComponent'
import { keys } from '../keys'

/** The changes last until the page is left. */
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

// Named timers that are cleared when their component is removed. Setting a timer again replaces it.
import { defineMixin } from '../defineComponent'

/**
 * Keeps the handles of running timers by name in `timeouts`, which exists from mounting on, so no
 * timer can be set before that. The unnamed methods share one slot.
 */
type Timers = Record<string, ReturnType<typeof setTimeout>>
const DEFAULT = 'default'

export const timeoutsMixin = defineMixin({
  members: {} as { timeouts: Timers },
  componentWillMount() {
    this.timeouts = {}
  },
  setTimeoutNamed(name: string, callback: () => void, delay: number) {
    this.clearTimeoutNamed(name)
    this.timeouts[name] = setTimeout(() => {
      // The entry goes first, so that a callback which sets the same name again keeps its new
      // handle.
      delete this.timeouts[name]
      callback()
    }, delay)
  },
  setTimeout(callback: () => void, delay: number) {
    this.setTimeoutNamed(DEFAULT, callback, delay)
  },
  clearTimeoutNamed(name: string) {
    clearTimeout(this.timeouts[name])
    delete this.timeouts[name]
  },
  clearTimeout() {
    this.clearTimeoutNamed(DEFAULT)
  },
  componentWillUnmount() {
    Object.values(this.timeouts).forEach(clearTimeout)
    this.timeouts = {}
  },
})

// Named intervals that are cleared when their component is removed. Setting one again replaces it.
import { defineMixin } from '../defineComponent'

/**
 * Shares the namespace of the named intervals, so one that is named 'default' replaces the unnamed
 * one.
 */
const DEFAULT = 'default'

export const intervalsMixin = defineMixin({
  members: {} as { intervals: Record<string, ReturnType<typeof setInterval>> },
  componentWillMount() {
    this.intervals = {}
  },
  setIntervalNamed(name: string, callback: () => void, period: number) {
    // Without this, the old interval would run on with its handle lost, and unmounting couldn't
    // stop it.
    this.clearIntervalNamed(name)
    this.intervals[name] = setInterval(callback, period)
  },
  setInterval(callback: () => void, period: number) {
    this.setIntervalNamed(DEFAULT, callback, period)
  },
  clearIntervalNamed(name: string) {
    // A name that was never set gives undefined here, which the global `clearInterval` ignores.
    clearInterval(this.intervals[name])
    delete this.intervals[name]
  },
  clearInterval() {
    this.clearIntervalNamed(DEFAULT)
  },
  componentWillUnmount() {
    Object.values(this.intervals).forEach(clearInterval)
    this.intervals = {}
  },
})

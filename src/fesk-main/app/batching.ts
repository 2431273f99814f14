// When setter calls take effect. The host collects those of one task and applies them in a later one. The viewer
// applies its own at once, except those that come while the host is at it: they follow together right behind.
import type { ModelBase } from '../../model-runtime'

type Strategy = (this: ModelBase<unknown>) => void

/** A task after the current one. Timers would take 4 ms each when they follow each other. */
export function createTaskQueue(): (task: () => void) => void {
  const { port1, port2 } = new MessageChannel()
  const tasks: (() => void)[] = []
  port1.onmessage = () => tasks.shift()?.()
  return task => {
    tasks.push(task)
    port2.postMessage(null)
  }
}

export function createBatching(later: (task: () => void) => void): { host: Strategy; viewer: Strategy } {
  let isHostAtIt = false
  let endOfViewer: (() => void) | undefined
  return {
    host() {
      later(() => {
        isHostAtIt = true
        try {
          this.$endBatch()
        } finally {
          isHostAtIt = false
          const end = endOfViewer
          endOfViewer = undefined
          end?.()
        }
      })
    },
    viewer() {
      if (isHostAtIt) endOfViewer = () => this.$endBatch()
      else this.$endBatch()
    },
  }
}

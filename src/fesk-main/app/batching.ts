// Decides when changes to the models take effect. The host applies all changes of a task together, in a later task.
// The viewer applies its changes at once. Only changes that come while the host applies its own wait until the host is
// done.
import type { ModelBase } from '../../model-runtime'

type Strategy = (this: ModelBase<unknown>) => void

export function createBatching(later: (task: () => void) => void): { host: Strategy; viewer: Strategy } {
  let isHostApplying = false
  let endViewerBatch: (() => void) | undefined
  return {
    host() {
      later(() => {
        isHostApplying = true
        try {
          this.$endBatch()
        } finally {
          isHostApplying = false
          const end = endViewerBatch
          endViewerBatch = undefined
          end?.()
        }
      })
    },
    viewer() {
      if (isHostApplying) endViewerBatch = () => this.$endBatch()
      else this.$endBatch()
    },
  }
}

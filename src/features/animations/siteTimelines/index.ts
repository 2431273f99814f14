// Timelines of site code: they combine animations of several components, which can be played, reversed and followed
// together. Requests wait until the components exist.
import { push } from '../../../model-runtime'
import { feature } from '../../../view-model/feature'

export type TimelineAction =
  'create' | 'add' | 'play' | 'playReverse' | 'pause' | 'seek' | 'clear' | 'add_event' | 'remove_event'
export interface TimelineRequest {
  /** The id of the timeline. */
  id: string
  action: TimelineAction
  data: Readonly<Record<string, any>>
  resolve(answer?: unknown): void
  reject(reason: string): void
}

export const timelines = feature({
  state: {
    requests: [] as readonly TimelineRequest[],
    /** The components of each timeline. */
    compIds: {} as Record<string, readonly string[]>,
  },
  setters: { addTimelineRequest: push('requests'), setTimelineRequests: 'requests', setTimelineCompIds: 'compIds/*' },
  functions: {
    /** The promise resolves when the action is done. */
    addActionToQueue(id: string, action: TimelineAction, data: TimelineRequest['data'] = {}): Promise<unknown> {
      return new Promise((resolve, reject) => this.addTimelineRequest({ id, action, data, resolve, reject }))
    },
    addCreateActionToQueue(id: string, data: TimelineRequest['data'] = {}): Promise<unknown> {
      return this.$call('addActionToQueue', id, 'create', data)
    },
  },
})

// Site code puts movements of components together, and plays, follows and turns them round as one. Its requests wait
// until the components are there.
import { push } from '../../../model-runtime'
import { feature } from '../../../view-model/feature'

export type TimelineAction =
  'create' | 'add' | 'play' | 'playReverse' | 'pause' | 'seek' | 'clear' | 'add_event' | 'remove_event'
export interface TimelineRequest {
  /** Of the timeline. */
  id: string
  action: TimelineAction
  data: Readonly<Record<string, any>>
  resolve(answer?: unknown): void
  reject(reason: string): void
}

export const timelines = feature({
  state: {
    requests: [] as readonly TimelineRequest[],
    /** What each timeline moves. */
    compIds: {} as Record<string, readonly string[]>,
  },
  setters: { addTimelineRequest: push('requests'), setTimelineRequests: 'requests', setTimelineCompIds: 'compIds/*' },
  functions: {
    /** Keeps its promise when it is done. */
    addActionToQueue(id: string, action: TimelineAction, data: TimelineRequest['data'] = {}): Promise<unknown> {
      return new Promise((resolve, reject) => this.addTimelineRequest({ id, action, data, resolve, reject }))
    },
    addCreateActionToQueue(id: string, data: TimelineRequest['data'] = {}): Promise<unknown> {
      return this.$call('addActionToQueue', id, 'create', data)
    },
  },
})

// Site code moves components together: see `features/animations/siteTimelines`.
import type { TimelineAction } from '../../animations/siteTimelines'
import type { Caller, SiteApi } from '.'

type Call = Caller & { data: { id?: unknown } }
const act =
  (action: TimelineAction, fields: (data: any) => object = () => ({})) =>
  ({ site, data }: Call): Promise<unknown> =>
    site.$call('addActionToQueue', String(data.id), action, fields(data))

export const timelines = {
  animTimelineCreate: ({ site, data }) => site.$call('addCreateActionToQueue', String(data.id), data),
  animTimelineAdd: act('add', data => data),
  animTimelinePlay: act('play'),
  animTimelinePlayReverse: act('playReverse'),
  animTimelinePause: act('pause'),
  animTimelineClear: act('clear'),
  animTimelineSeek: act('seek', ({ progress }) => ({ progress })),
  animTimelineAddEvent({ site, context, data: { id, eventName, type } }) {
    const handler = (): void => context.tell({ intent: 'QUV_CODE_ANIMATE', type, contextId: context.id })
    return site.$call('addActionToQueue', String(id), 'add_event', { eventName, handler })
  },
  animTimelineRemoveEvent: act('remove_event', ({ eventName }) => ({ eventName })),
} satisfies Partial<SiteApi>

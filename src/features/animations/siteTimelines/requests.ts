// What site code asks of its timelines, done in its order once the page stands.
import { value } from '../../../model-runtime'
import { effect, input, items, type ViewerSite } from '../../../view-model/input/inputModel'
import { animator, canMove, isCalm } from '../ability'
import type { TimelineAction, TimelineRequest } from '.'
import { SiteTimeline } from './siteTimeline'

type Data = TimelineRequest['data']
const actions: Record<Exclude<TimelineAction, 'create'>, { name: string; act(timeline: SiteTimeline, data: Data): void }> = {
  add: {
    name: 'add',
    act(timeline, { compIds = [], params = [], offset }) {
      const elements = [compIds].flat().flatMap((id: string) => document.getElementById(id) ?? [])
      if (!elements.length) throw new Error('Timeline has no elements')
      timeline.add(elements, [params].flat(), offset)
    },
  },
  play: { name: 'play', act: timeline => timeline.play() },
  playReverse: { name: 'play reverse', act: timeline => timeline.playReverse() },
  pause: { name: 'pause', act: timeline => timeline.pause() },
  seek: { name: 'seek', act: (timeline, { progress }) => timeline.seek(Number(progress)) },
  clear: { name: 'clear', act: timeline => timeline.clear() },
  add_event: { name: 'add event', act: ({ listeners }, { eventName, handler }) => void (listeners[eventName] = handler) },
  remove_event: { name: 'remove event', act: ({ listeners }, { eventName }) => void (listeners[eventName] = undefined) },
}

const timelines = new WeakMap<ViewerSite, Map<string, SiteTimeline>>()
function timelinesOf(site: ViewerSite): Map<string, SiteTimeline> {
  const all = timelines.get(site) ?? new Map<string, SiteTimeline>()
  timelines.set(site, all)
  return all
}

function run(site: ViewerSite, { id, action, data, resolve, reject }: TimelineRequest): void {
  const all = timelinesOf(site)
  if (action === 'create') {
    all.get(id)?.clear()
    all.set(id, new SiteTimeline(site.$read(animator), data['params'] ?? {}, site.$read(isCalm)))
    return resolve({ id })
  }
  const { name, act } = actions[action]
  try {
    const timeline = all.get(id)
    if (!timeline) throw new Error('Timeline not initiated')
    act(timeline, data)
    resolve()
  } catch (error) {
    reject(`Timeline ${name}: ${(error as Error).message}`)
  }
}

const isStanding = value($ =>
  $(canMove) && $(input('LayoutAspect/layoutCounter')) > 0 && !$(input('NavigationBaseAspect/isduringTransition')),
)
const mounted = items('ComponentsRenderAspect/compRefs')
const requests = input('TimelineAspect/requests')
/** One component that is still to come holds back its whole timeline. */
const ready = value(($): readonly TimelineRequest[] => {
  if (!$(isStanding)) return []
  const isWaiting = ({ data }: TimelineRequest): boolean => [data['compIds'] ?? []].flat().some((id: string) => !$(mounted, id))
  const waiting = new Set($(requests).filter(isWaiting).map(({ id }) => id))
  return $(requests).filter(({ id }) => !waiting.has(id))
})
export const timelineRequests = effect(function (this: ViewerSite, all: readonly TimelineRequest[]) {
  this.setTimelineRequests(this.$model.TimelineAspect.requests.filter(request => !all.includes(request)))
  all.forEach(request => run(this, request))
}, $ => $(ready).length > 0 && [$(ready)])

/** They belong to the page. Everything is as it was before them. */
export const timelinesLeaving = effect(function (this: ViewerSite) {
  timelinesOf(this).forEach(timeline => timeline.clear())
  timelinesOf(this).clear()
}, $ => !$(isStanding) && [])

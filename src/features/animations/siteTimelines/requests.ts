// Carries out site code's requests to its timelines, in their order, once the page is drawn.
import { partition } from 'es-toolkit'
import { value } from '../../../model-runtime'
import { effect, input, items, kept, type ViewerSite } from '../../../view-model/input/inputModel'
import { isPageStanding } from '../../../view-model/site/site'
import { tellEach } from '../../../view-model/tellEach'
import { animator, canMove, isCalm } from '../ability'
import type { TimelineAction, TimelineRequest } from '.'
import { SiteTimeline } from './siteTimeline'

type Data = TimelineRequest['data']
/**
 * Site code may give one id, a list, or nothing: 'a' becomes ['a'], and a missing value becomes
 * [].
 */
const idsOf = ({ compIds = [] }: Data): string[] => [compIds].flat()
const actions: Record<
  Exclude<TimelineAction, 'create'>,
  { name: string; act(timeline: SiteTimeline, data: Data): void }
> = {
  add: {
    name: 'add',
    act(timeline, data) {
      // An id without an element is left out. The step fails only if no element remains, and then
      // the timeline is not touched.
      const elements = idsOf(data).flatMap(id => document.getElementById(id) ?? [])
      if (!elements.length) throw new Error('Timeline has no elements')
      timeline.add(elements, [data['params'] ?? []].flat(), data['offset'])
    },
  },
  play: { name: 'play', act: timeline => timeline.play() },
  playReverse: { name: 'play reverse', act: timeline => timeline.playReverse() },
  pause: { name: 'pause', act: timeline => timeline.pause() },
  seek: { name: 'seek', act: (timeline, { progress }) => timeline.seek(Number(progress)) },
  clear: { name: 'clear', act: timeline => timeline.clear() },
  add_event: { name: 'add event', act: (timeline, { eventName, handler }) => timeline.listen(eventName, handler) },
  remove_event: { name: 'remove event', act: (timeline, { eventName }) => timeline.listen(eventName, undefined) },
}

const timelines = kept(() => new Map<string, SiteTimeline>())

/** Removes timelines with all their effects. */
function remove(site: ViewerSite, ids: readonly string[]): void {
  const all = site.$read(timelines)
  // The timelines are looked up before the loop takes them out of the map. An id without a
  // timeline adds nothing here.
  const leaving = ids.flatMap(id => all.get(id) ?? [])
  for (const id of ids) {
    all.delete(id)
    site.setTimelineCompIds(id, undefined)
  }
  // By now the map has let go of them, so a request that a listener makes during clear() can't
  // reach a timeline that is leaving.
  tellEach(site, leaving, timeline => timeline.clear())
}

/**
 * Settles the promise of one request. An action that throws becomes a rejection, so the requests
 * after it in the same batch are still carried out.
 */
function run(site: ViewerSite, { id, action, data, resolve, reject }: TimelineRequest): void {
  const all = site.$read(timelines)
  if (action === 'create') {
    // An id that is used again gets a fresh timeline. The old one is cleared first, so that its
    // effects don't remain on the components.
    remove(site, [id])
    all.set(id, new SiteTimeline(site.$read(animator), data['params'] ?? {}, site.$read(isCalm)))
    return resolve({ id })
  }
  const { name, act } = actions[action]
  try {
    const timeline = all.get(id)
    if (!timeline) throw new Error('Timeline not initiated')
    act(timeline, data)
    const before = site.$model.TimelineAspect.compIds[id] ?? []
    // This comes after act(), so a failed step leaves no components behind. The set drops
    // duplicates: ['a'] and then ['a', 'b'] gives ['a', 'b'].
    if (action === 'add') site.setTimelineCompIds(id, [...new Set([...before, ...idsOf(data)])])
    if (action === 'clear') site.setTimelineCompIds(id, undefined)
    resolve()
  } catch (error) {
    reject(`Timeline ${name}: ${(error as Error).message}`)
  }
}

const isStanding = value($ => $(canMove) && $(isPageStanding) && !$(input('NavigationBaseAspect/isduringTransition')))
const mounted = items('ComponentsRenderAspect/compRefs')
const requests = input('TimelineAspect/requests')
/**
 * The requests that can be carried out. A timeline waits until all of its components are there. Only its creation
 * doesn't wait.
 */
const ready = value(($): readonly TimelineRequest[] => {
  if (!$(isStanding)) return []
  const all = $(requests)
  // One missing component holds back the whole id, not just its own request. If 'add' waits, a
  // 'play' for the same timeline waits too and can't overtake it.
  const waiting = new Set(all.filter(({ data }) => idsOf(data).some(id => !$(mounted, id))).map(({ id }) => id))
  const [created, others] = partition(all, ({ action }) => action === 'create')
  return [...created, ...others.filter(({ id }) => !waiting.has(id))]
})
export const timelineRequests = effect(carryOut, $ => $(ready).length > 0 && [$(ready)])
function carryOut(this: ViewerSite, all: readonly TimelineRequest[]): void {
  // The queue is emptied of these requests before they run, so they aren't carried out twice.
  // Others that have arrived since are kept.
  this.setTimelineRequests(this.$model.TimelineAspect.requests.filter(request => !all.includes(request)))
  all.forEach(request => run(this, request))
}

/** Timelines whose components are no longer on the page. */
const abandoned = value(($): readonly string[] =>
  Object.entries($(input('TimelineAspect/compIds'))).flatMap(([id, compIds]) =>
    compIds.some(compId => $(mounted, compId)) ? [] : [id],
  ),
)
/**
 * While the page isn't standing, the argument is undefined, which makes removeTimelines fall back
 * to its default: the ids of all timelines in the map.
 */
export const timelinesLeaving = effect(removeTimelines, $ =>
  $(isStanding) ? $(abandoned).length > 0 && [$(abandoned)] : [undefined],
)
function removeTimelines(this: ViewerSite, ids: readonly string[] = [...this.$read(timelines).keys()]): void {
  remove(this, ids)
}

// What applications in frames can ask, site code can ask too, and it hears the topics of applications. It speaks from a
// worker, as one of the page's components.
import { omit } from 'es-toolkit'
import { answerCalls, type Handlers } from '../../frames/calls'
import type { Place } from '../../frames/door'
import { fromApplications, type Line, TOPIC, type TopicEvent } from '../../frames/protocol'
import { own } from '../../helpers/records'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { appsByDefinitionId } from '../../view-model/site/appsOfItems'
import type { Sender } from './accept'
import { type Frame, type FrameComponent, frameOf } from './frame'
import { handlers } from './handlers'
import { frameOrNone } from './noFrame'
import { pastEvents, publish, subscribe, unsubscribe } from './topics'

export { openModal } from './windows'

function frameFor(site: ViewerSite, compId: string, appDefinitionId: string | undefined): Frame {
  const component = own(site.$model.ComponentsRenderAspect.compRefs, compId) as Partial<FrameComponent> | undefined
  const frame = frameOf(compId, frameOrNone(component), site.$read)
  return frame.application ? frame : { ...frame, application: site.$read(appsByDefinitionId, appDefinitionId) }
}

/**
 * Answers the calls that site code shares with frames. `line` is how it calls, with the calls that it answers itself.
 * `isRedirect` tells of a message whether it leads the visitor on without his doing.
 */
export function answerSiteCode(
  site: ViewerSite,
  place: Place,
  line: Line,
  isRedirect: (message: object) => boolean = () => false,
): () => void {
  const calls = omit(fromApplications.calls, Object.keys(line.calls) as never[])
  const shared = { ...line, calls }
  return answerCalls<typeof shared, Sender>(place, shared, {
    from({ data }, fields) {
      const { compId = '', appDefId } = fields as { compId?: string; appDefId?: string }
      return { site, frame: frameFor(site, compId, appDefId), way: isRedirect(data) ? { replaceHistory: true } : {} }
    },
    handlers: handlers as unknown as Handlers<typeof shared, Sender>,
  })
}

const placeOf = (site: ViewerSite, appDefinitionId: string, key: string) => ({
  site,
  appDefinitionId,
  name: key.replace(TOPIC, ''),
})
/** Hears a topic of an application under an id, and returns what was said before. */
export function followTopic(
  site: ViewerSite,
  appDefinitionId: string,
  key: string,
  id: string,
  hear: (event: TopicEvent) => void,
): readonly TopicEvent[] {
  const place = placeOf(site, appDefinitionId, key)
  subscribe(place, id, hear)
  return pastEvents(place)
}
export const tellTopic = (
  site: ViewerSite,
  appDefinitionId: string,
  key: string,
  data: unknown,
  origin: string,
  isPersistent?: boolean,
): void => publish(placeOf(site, appDefinitionId, key), data, origin, isPersistent)
export const leaveTopic = (site: ViewerSite, appDefinitionId: string, key: string, id: string): void =>
  unsubscribe(placeOf(site, appDefinitionId, key), id)

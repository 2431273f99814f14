// Applications ask for events of the site, and for those that their own frames publish on topics.
import { TOPIC, type TopicEvent } from '../../../frames/protocol'
import { own } from '../../../helpers/records'
import { tellEvent } from '../../frameNotices'
import type { Sender } from '../accept'
import { siteEvents } from '../siteEvents'
import { pastEvents, publish, subscribe } from '../topics'
import type { AppHandlers } from '.'

/** The topic that a key names. Each application has its own ones. */
function topicOf({ site, frame }: Sender, key: string) {
  // Without the topic prefix, or in a frame without an application, there is no topic. The callers
  // then treat the key as a site event or do nothing.
  const { appDefinitionId } = frame.application ?? {}
  return key.startsWith(TOPIC) && appDefinitionId ? { site, appDefinitionId, name: key.slice(TOPIC.length) } : undefined
}

export const events = {
  registerEventListener({ site, frame, data: { eventKey = '', receivePastEvents } }) {
    const { id, component } = frame
    const topic = topicOf({ site, frame }, eventKey)
    if (!topic) {
      const hear = own(siteEvents, eventKey)
      // `hear` starts listening as soon as it is called, before `startListen` could end an earlier
      // wish. The check therefore keeps the first listener when an application asks twice.
      if (hear && !component.isCompListensTo(eventKey)) component.startListen(eventKey, hear({ site, frame }))
      return undefined
    }
    const tell = (event: TopicEvent): void => tellEvent(component, `${TOPIC}${topic.name}`, event)
    // Here a repeated request replaces the earlier one: `startListen` runs the end stored under
    // the key. The same end runs on `removeEventListener`.
    component.startListen(eventKey, subscribe(topic, id, tell))
    return receivePastEvents ? { data: pastEvents(topic), drain: true } : undefined
  },
  removeEventListener({ frame, data: { eventKey = '' } }) {
    frame.component.stopListen(eventKey)
  },
  publish({ site, frame, data: { eventKey = '', eventData, isPersistent } }) {
    const topic = topicOf({ site, frame }, eventKey)
    // The frame's id goes along, so that the topic knows which frame has published.
    if (topic) publish(topic, eventData, frame.id, isPersistent)
  },
} satisfies Partial<AppHandlers>

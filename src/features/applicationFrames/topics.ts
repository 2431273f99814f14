// Topics: the frames of one application, and its site code, tell each other of events through the page.
import type { TopicEvent } from '../../frames/protocol'
import type { ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'

type Hear = (event: TopicEvent) => void
interface Topic {
  hearers: Map<string, Hear>
  /** The events that also count for those who come later. */
  past: TopicEvent[]
}

/** By application and name, for each site. */
const topics = new WeakMap<ViewerSite, Map<string, Topic>>()

function topicOf(site: ViewerSite, appDefinitionId: string, name: string): Topic {
  const known = topics.get(site) ?? new Map<string, Topic>()
  topics.set(site, known)
  const key = `${appDefinitionId} ${name}`
  const topic = known.get(key) ?? { hearers: new Map(), past: [] }
  known.set(key, topic)
  return topic
}

/** An application, and one of its topics. */
interface Place {
  site: ViewerSite
  appDefinitionId: string
  name: string
}

/** Hears a topic until the returned function is called. Who asks again under the same id replaces himself. */
export function subscribe({ site, appDefinitionId, name }: Place, id: string, hear: Hear): () => void {
  const { hearers } = topicOf(site, appDefinitionId, name)
  hearers.set(id, hear)
  return () => void (hearers.get(id) === hear && hearers.delete(id))
}

export const unsubscribe = ({ site, appDefinitionId, name }: Place, id: string): void =>
  void topicOf(site, appDefinitionId, name).hearers.delete(id)

/** Tells all who hear the topic, also the one who says it. */
export function publish(
  { site, appDefinitionId, name }: Place,
  data: unknown,
  origin: string,
  isPersistent = false,
): void {
  const { hearers, past } = topicOf(site, appDefinitionId, name)
  const event = { data, name, origin }
  if (isPersistent) past.push(event)
  tellEach(site, [...hearers.values()], hear => hear(event))
}

export const pastEvents = ({ site, appDefinitionId, name }: Place): readonly TopicEvent[] =>
  topicOf(site, appDefinitionId, name).past

/** Ends all that a component hears of an application. */
export function forget(site: ViewerSite, appDefinitionId: string, id: string): void {
  for (const [key, { hearers }] of topics.get(site) ?? []) if (key.startsWith(`${appDefinitionId} `)) hearers.delete(id)
}

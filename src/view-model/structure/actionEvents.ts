// The events of a page's components that start an action, as site code knows them.
import { groupBy } from 'es-toolkit'

interface Behavior {
  params?: Record<string, unknown>
}
type ActionEvent = Record<string, unknown> & { compId: string }

/** Behaviours by component and event type, twice, as one list for each component. */
export function generateActionBehaviorsEvents(
  maps: Record<string, Record<string, Behavior[]>>[],
): Record<string, ActionEvent[]> {
  const eventsOf = (compId: string, byType: Record<string, Behavior[]>): ActionEvent[] =>
    Object.entries(byType).flatMap(([eventType, behaviors]) =>
      behaviors.map(({ params }) => ({ compId, eventType, ...params })),
    )
  const events = maps.flatMap(map => Object.entries(map).flatMap(([compId, byType]) => eventsOf(compId, byType)))
  return groupBy(events, event => event.compId)
}

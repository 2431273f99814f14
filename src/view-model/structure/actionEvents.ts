// Lists the events of components that start an action, in the form that site code reads.
import { groupBy } from 'es-toolkit'

interface Behavior {
  params?: Record<string, unknown>
}
type ActionEvent = Record<string, unknown> & { compId: string }

/**
 * Takes several records of behaviors by component and event type, and returns one list of events for each component.
 */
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

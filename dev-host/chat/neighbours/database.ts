// The visitors' database: what it keeps of a value, the visitor's event list, the connection and presence.

/** Written where the server's own time belongs. The database replaces it by a number of milliseconds. */
export const serverTime = Object.freeze({ placeholder: 'server time' })

export const now = Date.UTC(2026, 2, 5, 9, 30, 0, 123)

/**
 * A value as it comes back from the database, or nothing when nothing of it was kept: `null`, empty lists and
 * empty records aren't stored, and a list that has a hole comes back as a record by position.
 */
export function stored(value: unknown): unknown {
  if (value === serverTime) return now
  if (typeof value !== 'object') return value
  const kept = Object.entries(value ?? {})
    .map(([key, item]) => [key, stored(item)] as const)
    .filter(([, item]) => item !== undefined)
  if (!kept.length) return undefined
  return Array.isArray(value) && kept.length === value.length ? kept.map(([, item]) => item) : Object.fromEntries(kept)
}

/** What the chat server writes when it recognises an anonymous visitor as a known contact. */
export const visitorMerge = (rooms: { mergedIntoChatroomId?: string; visitorChatroomId?: string }) => ({
  type: 'VisitorMerge',
  timestamp: now,
  ...rooms,
})

const toNewRoom = visitorMerge({ mergedIntoChatroomId: 'room-contact', visitorChatroomId: 'room-visitor' })

/** Events, in the order in which the chat gets them, and what follows. */
export const cases = [
  {
    claim: 'an event may be the JSON text of its record',
    sends: [JSON.stringify(toNewRoom)],
    expects: { room: 'room-contact', canWrite: true, connections: 2 },
  },
  {
    claim: 'a merge that names no new room still makes the visitor a contact',
    sends: [visitorMerge({ visitorChatroomId: 'room-visitor' })],
    expects: { room: 'room-visitor', isContact: true, connections: 1 },
  },
  {
    claim: 'a merge into the room the visitor is in keeps the connection',
    sends: [visitorMerge({ mergedIntoChatroomId: 'room-visitor', visitorChatroomId: 'room-visitor' })],
    expects: { canWrite: true, isContact: true, connections: 1 },
  },
  {
    claim: 'events of other types are no merge',
    sends: [
      { type: 'TypingStarted', timestamp: now },
      { type: 'ChatroomRead', timestamp: now },
    ],
    expects: { room: 'room-visitor', isContact: false, connections: 1 },
  },
]

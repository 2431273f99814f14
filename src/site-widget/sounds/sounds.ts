// The sounds for messages that are sent and that arrive. Each is loaded when it is first heard.
import type { ChatBus } from '../messages/bus'

const files = {
  'message-sent': () => import('./messageSent'),
  'message-received': () => import('./messageReceived'),
  'message-received-inactive': () => import('./messageReceivedInactive'),
}
type Sound = keyof typeof files

/** Plays them until the returned function is called. `isActive` tells whether the visitor has the chat before him. */
export function playSounds(bus: ChatBus, isActive: () => boolean, muted: readonly Sound[] = []): () => void {
  const loaded = new Map<Sound, Promise<HTMLAudioElement>>()
  async function play(sound: Sound): Promise<void> {
    if (muted.includes(sound)) return
    const audio = loaded.get(sound) ?? files[sound]().then(({ default: source }) => new Audio(source))
    loaded.set(sound, audio)
    try {
      // Browsers refuse sounds on pages that the visitor hasn't touched yet.
      await (await audio).play().catch(() => {})
    } catch {
      // The next message asks for the file again.
      loaded.delete(sound)
    }
  }
  const ends = [
    bus.on('crm.events.messageSent', () => void play('message-sent')),
    bus.on(
      'crm.events.newRealtimeMessage',
      ({ isSilent }) => void (isSilent || play(isActive() ? 'message-received' : 'message-received-inactive')),
    ),
  ]
  return () => ends.forEach(end => end())
}

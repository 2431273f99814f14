// The sounds for messages that are sent and that arrive. Each is loaded when it is first heard.
import { findLocks } from '../client/windows'
import type { ChatBus } from '../messages/bus'

const files = {
  'message-sent': () => import('./messageSent'),
  'message-received': () => import('./messageReceived'),
  'message-received-inactive': () => import('./messageReceivedInactive'),
}
type Sound = keyof typeof files
/** In milliseconds. */
const HEARD = 3000

/** `isActive` tells whether the visitor has the chat before him. */
export function playSounds(bus: ChatBus, isActive: () => boolean): void {
  const loaded = new Map<Sound, Promise<HTMLAudioElement>>()
  async function play(sound: Sound): Promise<void> {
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
  bus.on('crm.events.messageSent', () => void play('message-sent'))
  bus.on('crm.events.newRealtimeMessage', ({ id, isSilent }) => {
    if (isSilent) return
    const sound = isActive() ? 'message-received' : 'message-received-inactive'
    void inOneWindow(id, () => play(sound))
  })
}

/** The visitor may have the site in several windows. All of them get the message, and one is heard. */
async function inOneWindow(id: string, act: () => Promise<void>): Promise<void> {
  const locks = await findLocks()
  if (!locks) return act()
  await locks.request(`sound ${id}`, { ifAvailable: true }, async lock => {
    if (!lock) return
    await act()
    // The others may hear of the message a little later.
    await new Promise(resolve => setTimeout(resolve, HEARD))
  })
}

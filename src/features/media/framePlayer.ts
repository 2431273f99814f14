// Exchanges messages with a video player in an iframe. Only messages from that window and its origin are accepted.
import { fromFrame, listen, tellFrame } from '../../frames/door'
import { fromPlayer, type Given, given, PLAYER, type ToPlayer } from '../../frames/protocol'
import { isRecord } from '../../helpers/records'
import type { MediaEvent } from './playback'

/** Milliseconds after which the player counts as missing. */
const PATIENCE = 15_000

/** A message from the player. */
export type News = Given<typeof fromPlayer>
const states: Readonly<Record<string, MediaEvent['playbackState']>> = {
  play: 'playing',
  pause: 'paused',
  ended: 'play_ended',
}
/**
 * Turns news into the event that players understand, or into undefined if there is nothing to
 * tell. A duration or volume message without its number is dropped, while a missing muted counts
 * as false.
 */
export function eventOf({ type = '', duration, volume, muted }: News): MediaEvent | undefined {
  // An own-property check keeps inherited names such as "toString" from passing as a state.
  if (Object.hasOwn(states, type)) return { type: 'playstate', playbackState: states[type] }
  if (type === 'durationchange' && duration !== undefined) return { type: 'load', duration }
  if (type === 'volumechange' && volume !== undefined) return { type: 'volume', volume, muted: Boolean(muted) }
  return type === 'error' ? { type: 'error', error: 'general' } : undefined
}

/**
 * Listening and the timer both begin in the constructor, so the owner must call end() to release
 * them.
 */
export class FramePlayer {
  private readonly endHearing: () => void
  private readonly patience: ReturnType<typeof setTimeout>
  constructor(
    private readonly frame: HTMLIFrameElement,
    hear: (news: News) => void,
  ) {
    this.endHearing = listen(window, event => {
      // A foreign message yields an empty object here, so its data is never read and it fails the
      // next check like a malformed one.
      const { api, news } = fromFrame(event, frame) && isRecord(event.data) ? event.data : {}
      if (api !== PLAYER || !isRecord(news)) return false
      // One accepted message of whatever type proves that the player is there.
      clearTimeout(this.patience)
      hear(given(fromPlayer, news))
      return true
    })
    // Running out only logs a warning. The listener stays, so a slow player is still heard.
    this.patience = setTimeout(() => console.warn('Video API not loaded.'), PATIENCE)
  }

  call<Name extends keyof ToPlayer>(name: Name, ...args: ToPlayer[Name]): void {
    tellFrame(this.frame, { api: PLAYER, call: name, args })
  }
  end(): void {
    clearTimeout(this.patience)
    this.endHearing()
  }
}

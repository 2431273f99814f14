// Exchanges messages with a video player in an iframe. Only messages from that window and its origin are accepted.
import type { MediaEvent } from './playback'

const API = 'quv-video-fx-player'
/** Milliseconds after which the player counts as missing. */
const PATIENCE = 15_000

/** A message from the player. */
export interface News {
  type?: string
  currentTime?: number
  duration?: number
  volume?: number
  muted?: boolean
}
const states: Readonly<Record<string, MediaEvent['playbackState']>> = {
  play: 'playing',
  pause: 'paused',
  ended: 'play_ended',
}
export function eventOf({ type = '', duration, volume, muted }: News): MediaEvent | undefined {
  if (Object.hasOwn(states, type)) return { type: 'playstate', playbackState: states[type] }
  if (type === 'durationchange' && duration !== undefined) return { type: 'load', duration }
  if (type === 'volumechange' && volume !== undefined) return { type: 'volume', volume, muted: Boolean(muted) }
  return type === 'error' ? { type: 'error', error: 'general' } : undefined
}

export class FramePlayer {
  private readonly origin: string
  private readonly patience: ReturnType<typeof setTimeout>
  constructor(
    private readonly frame: HTMLIFrameElement,
    private readonly hear: (news: News) => void,
  ) {
    this.origin = new URL(frame.src, location.href).origin
    window.addEventListener('message', this.onMessage)
    this.patience = setTimeout(() => console.warn('Video API not loaded.'), PATIENCE)
  }

  call(name: string, ...args: unknown[]): void {
    this.frame.contentWindow?.postMessage({ api: API, call: name, args }, this.origin)
  }
  end(): void {
    clearTimeout(this.patience)
    window.removeEventListener('message', this.onMessage)
  }
  private readonly onMessage = ({ source, origin, data }: MessageEvent): void => {
    if (
      source !== this.frame.contentWindow ||
      origin !== this.origin ||
      data?.api !== API ||
      typeof data.news !== 'object'
    )
      return
    clearTimeout(this.patience)
    if (data.news) this.hear(data.news)
  }
}

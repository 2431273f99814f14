// What a video tells of itself, and what its player's record says afterwards.
import type { PlayerState } from './players'

export interface MediaEvent extends Pick<
  PlayerState,
  'duration' | 'muted' | 'volume' | 'playbackState' | 'currentTime'
> {
  type: 'mount' | 'load' | 'playstate' | 'volume' | 'error'
  error?: 'noVideoFound' | 'general' | 'webgl'
}

export function stateAfter({ type, error, ...facts }: MediaEvent): PlayerState {
  if (type === 'mount') return { ...facts, volume: 1 }
  // A file that isn't there yet may still be in the making.
  if (type === 'error') return error === 'noVideoFound' ? { mediaReadyState: 'in_process' } : {}
  if (facts.playbackState === 'play_ended') return { playbackState: 'play_ended', previousPlaybackState: '' }
  const isReady = type === 'playstate' || facts.playbackState === 'ready'
  return { ...facts, ...(isReady && { mediaReadyState: 'idle' }) }
}

// Turns events of a video into changes of its player's state.
import type { PlayerState } from './players'

export interface MediaEvent
  extends Pick<PlayerState, 'duration' | 'muted' | 'volume' | 'playbackState' | 'currentTime'> {
  type: 'mount' | 'load' | 'playstate' | 'volume' | 'error'
  error?: 'noVideoFound' | 'general' | 'webgl'
}

/** Whether the video plays, or loads in order to play. */
export const isUnderWay = ({ playbackState, previousPlaybackState }: PlayerState): boolean =>
  playbackState === 'playing' || (playbackState === 'loading' && previousPlaybackState === 'playing')

export function stateAfter({ type, error, ...facts }: MediaEvent): PlayerState {
  if (type === 'mount') return { ...facts, volume: 1 }
  // The server may still be making this file.
  if (type === 'error') return error === 'noVideoFound' ? { mediaReadyState: 'in_process' } : {}
  if (facts.playbackState === 'play_ended') return { playbackState: 'play_ended', previousPlaybackState: '' }
  const isReady = type === 'playstate' || facts.playbackState === 'ready'
  return { ...facts, ...(isReady && { mediaReadyState: 'idle' }) }
}

// Players of videos and sounds: what they do, and which sound plays.
import { feature } from '../../view-model/feature'

export const media = feature({
  state: {
    playbackState: {} as Record<string, object>,
    registeredPlayers: {} as Record<string, object>,
    qualityState: {} as Record<string, { playsInline?: boolean; error?: string } | undefined>,
  },
})

/** One sound plays at a time. */
export const audio = feature({
  state: { currentPlayingComp: '', isSoundManagerOnResetup: false, isSoundManagerReady: false, shouldLoadSoundManager: false },
  setters: { updatePlayingComp: 'currentPlayingComp', setShouldLoadSoundManager: 'shouldLoadSoundManager' },
})

// What components with a player ask for.
import type { ComponentProps } from '../../view-model/props/rows'
import { mediaAspect, playerStates, registerPlayer, unregisterPlayer, updatePlayer } from './players'

export const componentProps: ComponentProps = {
  'SiteAspects.mediaAspect': mediaAspect,
  'Media.registerPlayer': registerPlayer,
  'Media.unregisterPlayer': unregisterPlayer,
  'Media.updatePlayerState': updatePlayer,
  'Media.playerPlaybackState': (id, $) => $(playerStates, id)?.playbackState,
}

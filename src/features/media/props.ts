// What components with a player ask for.
import { mapValues } from '../../model-runtime'
import type { ComponentProps } from '../../view-model/props/rows'
import { compTypes } from '../../view-model/structure/structure'
import { maskStyle, shadowStyle } from './masks'
import { mediaAspect, playerStates, registerPlayer, unregisterPlayer, updatePlayer } from './players'

export const componentProps: ComponentProps = {
  'SiteAspects.mediaAspect': mediaAspect,
  'Media.registerPlayer': registerPlayer,
  'Media.unregisterPlayer': unregisterPlayer,
  'Media.updatePlayerState': updatePlayer,
  'Media.mask': mapValues(compTypes, (_, id, $) => maskStyle(id, $)),
  'Media.dropShadow': mapValues(compTypes, (_, id, $) => shadowStyle(id, $)),
  'Media.playerPlaybackState': (id, $) => $(playerStates, id)?.playbackState,
}

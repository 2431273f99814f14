// The props of components with a player.
import { mapValues } from '../../model-runtime'
import { browserFlags } from '../../view-model/input/browserFlags'
import type { ComponentProps } from '../../view-model/props/rows'
import { compTypes } from '../../view-model/structure/structure'
import { canShowVideo } from '../../view-model/styles/backgroundMedia'
import { maskOf, maskStyle, posterMask, shadowStyle } from './masks'
import { mediaAspect, playerStates, qualityStates, registerPlayer, unregisterPlayer, updatePlayer } from './players'

/**
 * Each entry is read by component id. A masked video is allowed at once if its mask has no
 * `svgId`. Otherwise the detected `hasCSSMask` decides, and until there is a detection the browser
 * flag stands in for it, because `??` keeps a detected `false`. The entries made with `mapValues`
 * cover every key of `compTypes`, but ignore the type and go by id alone.
 */
export const componentProps = {
  'SiteAspects.mediaAspect': mediaAspect,
  'Media.registerPlayer': registerPlayer,
  'Media.unregisterPlayer': unregisterPlayer,
  'Media.updatePlayerState': updatePlayer,
  'Media.enableBackgroundVideo': canShowVideo,
  'Media.enableMaskedVideo': (id, $) =>
    !maskOf(id, $)?.svgId ||
    ($(qualityStates, 'featureDetections')?.hasCSSMask ?? $(browserFlags).cssFeatureQueriesSupported),
  'Media.mask': mapValues(compTypes, (_, id, $) => maskStyle(id, $)),
  'Media.maskPosterFallback': mapValues(compTypes, (_, id, $) => posterMask(id, $)),
  'Media.dropShadow': mapValues(compTypes, (_, id, $) => shadowStyle(id, $)),
  'Media.playerPlaybackState': (id, $) => $(playerStates, id)?.playbackState,
} satisfies ComponentProps

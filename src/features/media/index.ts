// Players of videos, and what they do. What moves them comes with the first one.
import { isFilled } from '../../helpers/records'
import { keysWhere } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { siteData } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import type { PlayerServices, PlayerState, QualityState } from './players'

const isVideo = ({ type }: DataItem): boolean => type === 'QuvVideo'
const videos = [siteData.design_data, siteData.document_data].map(items => keysWhere(items, isVideo))

export const media = feature({
  /** Players by the components that they belong to, and what is known of each video. */
  state: {
    playbackState: {} as Record<string, PlayerState>,
    registeredPlayers: {} as Record<string, PlayerServices>,
    qualityState: {} as Record<string, QualityState>,
  },
  setters: {
    updatePlayerState: 'playbackState/*', updateRegisteredPlayers: 'registeredPlayers/*', updateQualityState: 'qualityState/*',
  },
  props: () => import('./props'),
  // The page is there first, with the pictures that stand in for its videos.
  wanted: ($): boolean => !$(isInSSR) && $(input('afterFirstClientRender'))
    && (videos.some(ids => $(ids).length > 0) || isFilled($(input('MediaAspect/registeredPlayers')))),
  late: () => import('./late'),
  packages: ['mediaPlayer'],
})

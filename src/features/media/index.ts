// Videos: backgrounds and players. Their code loads on pages that have one.
import { keysWhere } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { siteData } from '../../view-model/data/data'
import { feature } from '../../view-model/feature'
import { input } from '../../view-model/input/inputModel'
import { isInSSR } from '../../view-model/site/site'
import type { PlayerState, QualityState } from './players'

const isVideo = ({ type }: DataItem): boolean => type === 'QuvVideo'
const videos = [siteData.design_data, siteData.document_data].map(items => keysWhere(items, isVideo))

export const media = feature({
  /** The players by component id, and the qualities by video id. */
  state: { playbackState: {} as Record<string, PlayerState>, qualityState: {} as Record<string, QualityState> },
  setters: { updatePlayerState: 'playbackState/*', updateQualityState: 'qualityState/*' },
  props: () => import('./props'),
  // The code loads after the first render, which already shows the videos' pictures.
  wanted: ($): boolean => !$(isInSSR) && $(input('afterFirstClientRender')) && videos.some(ids => $(ids).length > 0),
  late: () => import('./late'),
  packages: ['mediaPlayer', 'wysiwyg.viewer.components.background.iframeVideo'],
})

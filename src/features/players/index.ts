// Players of outside video services and of sounds, and the controls of our own videos. They come with the first page
// that has one.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const VIDEO = 'wysiwyg.viewer.components.Video'
const types = [
  VIDEO, 'wysiwyg.viewer.components.AudioPlayer',
  'wysiwyg.common.components.singleaudioplayer.viewer.SingleAudioPlayer',
  'wysiwyg.viewer.components.MediaControls', 'wysiwyg.viewer.components.MediaOverlayControls',
]

export const players = feature({
  props: () => import('./props'),
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: [VIDEO, 'audioPlayer', 'singleAudioPlayer', 'audioCommon', 'mediaControls'],
})

/** One sound plays at a time. */
export const audio = feature({
  state: { currentPlayingComp: '', isSoundManagerOnResetup: false },
  setters: { updatePlayingComp: 'currentPlayingComp', setSoundManagerOnResetup: 'isSoundManagerOnResetup' },
})

// Players for sounds and for videos of outside services, and the controls of our own videos.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const VIDEO = 'wysiwyg.viewer.components.Video'
const types = [
  VIDEO,
  'wysiwyg.viewer.components.AudioPlayer',
  'wysiwyg.common.components.singleaudioplayer.viewer.SingleAudioPlayer',
  'wysiwyg.viewer.components.MediaControls',
  'wysiwyg.viewer.components.MediaOverlayControls',
]

export const players = feature({
  props: () => import('./props'),
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: [VIDEO, 'audioPlayer', 'singleAudioPlayer', 'audioCommon', 'mediaControls'],
})

/** The component whose sound is playing. */
export const audio = feature({
  state: { currentPlayingComp: '', isSoundManagerOnResetup: false },
  setters: { updatePlayingComp: 'currentPlayingComp', setSoundManagerOnResetup: 'isSoundManagerOnResetup' },
})

// Players of outside video services, and of sounds. They come with the first page that has one.
import { feature } from '../../view-model/feature'
import { compIdsByType } from '../../view-model/structure/structure'

const viewer = 'wysiwyg.viewer.components.'
const types = [`${viewer}Video`, `${viewer}AudioPlayer`, 'wysiwyg.common.components.singleaudioplayer.viewer.SingleAudioPlayer']

export const players = feature({
  props: () => import('./props'),
  wanted: ($): boolean => types.some(type => $(compIdsByType, type) !== undefined),
  late: () => import('./late'),
  packages: [types[0]!, 'audioPlayer', 'singleAudioPlayer', 'audioCommon'],
})

/** One sound plays at a time. */
export const audio = feature({
  state: { currentPlayingComp: '', isSoundManagerOnResetup: false },
  setters: { updatePlayingComp: 'currentPlayingComp', setSoundManagerOnResetup: 'isSoundManagerOnResetup' },
})

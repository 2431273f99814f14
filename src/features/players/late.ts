// Players, which come with the first page that has one.
import { rowsOf } from '../../componentsCore'
import type { Layouter } from '../../layout/layouter'
import { AudioPlayer, SingleAudioPlayer } from './AudioPlayer'
import { Video } from './Video'

export const components = rowsOf([Video, AudioPlayer, SingleAudioPlayer])

export const layouters: readonly Layouter[] = [
  { types: ['wysiwyg.viewer.components.Video'], width: 'larger', height: 'larger' },
]

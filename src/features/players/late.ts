// The late code for players.
import { rowsOf } from '../../componentsCore'
import type { Layouter } from '../../layout/layouter'
import { part } from '../../view-model/joints'
import { AudioPlayer, SingleAudioPlayer } from './AudioPlayer'
import { barLayout, MediaControls } from './MediaControls'
import { catcherLayout, MediaOverlayControls } from './MediaOverlayControls'
import { Video } from './Video'

export const components = rowsOf([Video, AudioPlayer, SingleAudioPlayer, MediaControls, MediaOverlayControls])

export const layouters: readonly Layouter[] = [barLayout, catcherLayout]

export default part({ components, layouters })

// The late code for videos.
import { rowsOf } from '../../componentsCore'
import { playerSkins } from '../../skins/videos/players'
import { part } from '../../view-model/joints'
import { backgroundVideos } from './backgrounds'
import { FrameVideo } from './FrameVideo'
import { MediaPlayer } from './MediaPlayer'

export const components = rowsOf([MediaPlayer, FrameVideo]).map(row => ({ ...row, skins: playerSkins }))

export default part({ backgroundVideos, components })

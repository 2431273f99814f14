// The late code for videos.
import { rowsOf } from '../../componentsCore'
import { playerSkins } from '../../skins/videos/players'
import { FrameVideo } from './FrameVideo'
import { MediaPlayer } from './MediaPlayer'

export { backgroundVideos } from './backgrounds'
export const components = rowsOf([MediaPlayer, FrameVideo]).map(row => ({ ...row, skins: playerSkins }))

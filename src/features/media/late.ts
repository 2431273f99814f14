// Videos behind components, and players. They come with the first page that has one.
import { rowsOf } from '../../componentsCore'
import { playerSkins } from '../../skins/videos/players'
import { MediaPlayer } from './MediaPlayer'

export { backgroundVideos } from './backgrounds'
export const components = rowsOf([MediaPlayer]).map(row => ({ ...row, skins: playerSkins }))

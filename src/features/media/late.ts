// What moves players. It comes with the first one.
import { rowsOf } from '../../componentsCore'
import { playerSkins } from '../../skins/videos/players'
import { effect, input, type ViewerSite } from '../../view-model/input/inputModel'
import { tellEach } from '../../view-model/tellEach'
import { MediaPlayer } from './MediaPlayer'

/** Nobody watches a page in another tab. */
export const resting = effect(tellPlayers, $ => [$(input('SiteVisibilityAspect/state/hidden'))])
function tellPlayers(this: ViewerSite, hidden: boolean): void {
  tellEach(this, Object.values(this.$model.MediaAspect.registeredPlayers), ({ visibility }) => visibility?.callback({ hidden }))
}

export { backgroundVideos } from './backgrounds'
export const components = rowsOf([MediaPlayer]).map(row => ({ ...row, skins: playerSkins }))

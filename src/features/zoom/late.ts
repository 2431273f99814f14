// What draws an open picture. It comes with the first click on one, or with an address that asks for it.
import { componentClass, rowsOf, skinsMap } from '../../componentsCore'
import { zoomSkins } from '../../skins/photos/zoom'
import { phoneZoomSkins } from '../../skins/photos/phones'
import { effect, type ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { ImageZoom } from './ImageZoom'
import { isZoomOpened } from './model'
import { TouchMediaZoom } from './TouchMediaZoom'
import { closeZoom } from './zoomProps'

export { zoomProps } from './zoomProps'

export const classes = effect(addClasses, () => [])
function addClasses(this: ViewerSite): void {
  skinsMap.addBatch({ ...zoomSkins, ...phoneZoomSkins })
  this.$runInBatch(() => {
    for (const { type, definition } of rowsOf([ImageZoom, TouchMediaZoom])) this.updateCompClass(type, componentClass(definition))
  })
}

/** The editor may forbid it while one is open. */
export const closing = effect(close, $ => $(isZoomOpened) && $(effectiveRenderFlags)['isZoomAllowed'] === false && [])
function close(this: ViewerSite): void {
  this.$read(closeZoom)()
}

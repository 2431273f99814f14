// What shows an open picture. It comes with the first click on one, or with an address that asks for it.
import { componentClass, rowsOf, skinsMap } from '../../componentsCore'
import { record, value } from '../../model-runtime'
import { phoneZoomSkins } from '../../skins/photos/phones'
import { zoomSkins } from '../../skins/photos/zoom'
import { isTouchDevice } from '../../view-model/input/browser'
import { effect, isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { currentNavigationInfo, isServerLook } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { compClasses } from '../../view-model/structure/classes'
import { ImageZoom } from './ImageZoom'
import { isZoomOpened, nonPageItemZoom, zoomedItem } from './model'
import { TouchMediaZoom } from './TouchMediaZoom'
import { closeZoom, pageItemContext, zoomProps } from './zoomProps'

export { zoomProps } from './zoomProps'

export const classes = effect(addClasses, () => [])
function addClasses(this: ViewerSite): void {
  skinsMap.addBatch({ ...zoomSkins, ...phoneZoomSkins })
  this.$runInBatch(() => {
    for (const { type, definition } of rowsOf([ImageZoom, TouchMediaZoom]))
      this.updateCompClass(type, componentClass(definition))
  })
}

const component = value($ => {
  if ($(isMobileView))
    return { componentType: 'wysiwyg.viewer.components.TouchMediaZoom', skin: 'wysiwyg.viewer.skins.TouchMediaZoom' }
  const skin = $(isTouchDevice) ? 'NonOptimizedImageZoomSkin' : 'ImageZoomSkin'
  return { componentType: 'wysiwyg.components.imageZoom', skin: `wysiwyg.skins.${skin}` }
})

export const addedComponents = record($ => {
  // The server doesn't know how large the window is.
  if (!$(isZoomOpened) || $(isServerLook) || !$(compClasses, $(component).componentType)) return {}
  const item = $(zoomedItem)!
  const { galleryCompId, propertyQuery } = $(pageItemContext)
  const { queries, props } = $(nonPageItemZoom)
    ? { queries: {}, props: { compData: item } }
    : {
      queries: { dataQuery: item.id, ...(propertyQuery && { propertyQuery }) },
      props: { galleryCompId, rootId: $(currentNavigationInfo)?.pageId },
    }
  return ownedBy('ImageZoomAspect', {
    imageZoomComp: { structure: { ...$(component), ...queries }, props: { zoom: $(zoomProps), ...props } },
  })
})

/** The editor may forbid it while one is open. */
export const closing = effect(close, $ => $(isZoomOpened) && $(effectiveRenderFlags)['isZoomAllowed'] === false && [])
function close(this: ViewerSite): void {
  this.$read(closeZoom)()
}

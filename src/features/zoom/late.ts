// The late code for open pictures. It loads with the first click on one, or if the address names one.
import { compRegistrar } from '../../componentsCore'
import { record, value } from '../../model-runtime'
import { isMobileDevice, isTouchDevice } from '../../view-model/input/browser'
import { effect, isMobileView, type ViewerSite } from '../../view-model/input/inputModel'
import { part } from '../../view-model/joints'
import { effectiveRenderFlags } from '../../view-model/site/renderFlags'
import { currentNavigationInfo, isResponsive, isServerLook, popupPageId } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'
import { compClasses } from '../../view-model/structure/classes'
import { isZoomOpened, nonPageItemZoom, zoomedItem } from './model'
import { registerZooms } from './package'
import { closeZoom, pageItemContext, zoomProps } from './zoomProps'

export { zoomProps } from './zoomProps'

export const classes = effect(addClasses, () => [])
function addClasses(this: ViewerSite): void {
  registerZooms()
  this.$runInBatch(() => {
    for (const type of [IMAGE_ZOOM, TOUCH_ZOOM]) this.updateCompClass(type, compRegistrar.getCompReactClass(type)!)
  })
}

const [IMAGE_ZOOM, TOUCH_ZOOM] = ['wysiwyg.components.imageZoom', 'wysiwyg.viewer.components.TouchMediaZoom'] as const
const component = value($ => {
  // The other dialog is drawn large on phones, for pages that are shown as small as they must be to fit.
  const fitsPhone = $(isMobileView) || ($(isResponsive) && $(isMobileDevice))
  if (fitsPhone) return { componentType: TOUCH_ZOOM, skin: 'wysiwyg.viewer.skins.TouchMediaZoom' }
  const skin = $(isTouchDevice) ? 'NonOptimizedImageZoomSkin' : 'ImageZoomSkin'
  return { componentType: IMAGE_ZOOM, skin: `wysiwyg.skins.${skin}` }
})

/** Rare props of the dialogs. They come from here, so that a zoom needn't wait for the table of all rare props. */
const dialogProps = value($ => {
  const { window, screen, isCalm, closeZoom } = $(zoomProps)
  const { enterFullScreenMode, exitFullScreenMode } = window
  return {
    enterFullScreenMode,
    exitFullScreenMode,
    windowKeyboardEvent: window,
    windowTouchEvents: window,
    siteScrollingBlocker: window,
    screenSize: screen,
    isCalm,
    isTouchDevice: $(isTouchDevice),
    closeFunction: closeZoom,
  }
})

export const addedComponents = record($ => {
  // The server doesn't draw open pictures, because it doesn't know the window's size.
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
    imageZoomComp: {
      structure: { ...$(component), ...queries },
      props: {
        zoom: $(zoomProps),
        ...$(dialogProps),
        ...props,
        // On pages, most open pictures have an entry in the history.
        closesByBack: Boolean($(nonPageItemZoom) || $(popupPageId)),
      },
    },
  })
})

/** Closes the picture when the editor turns zooming off. */
export const closing = effect(close, $ => $(isZoomOpened) && $(effectiveRenderFlags)['isZoomAllowed'] === false && [])
function close(this: ViewerSite): void {
  this.$read(closeZoom)()
}

export default part({ addedComponents, effects: [classes, closing] })

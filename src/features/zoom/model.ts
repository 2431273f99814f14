// A picture over everything else: the one that the address names, or one that a component opened.
import { record, value, type Source } from '../../model-runtime'
import type { DataItem } from '../../page/records'
import { itemOf } from '../../view-model/data/data'
import { isTouchDevice } from '../../view-model/input/browser'
import { callback, input, isMobileView } from '../../view-model/input/inputModel'
import { partOf } from '../../view-model/joints'
import { currentNavigationInfo, isServerLook } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'

const currentPageItem = value($ => itemOf($, 'document_data', $(currentNavigationInfo)?.pageItemId))
export const nonPageItemZoom = input('NonPageItemZoomAspect/nonPageItemZoom')
export const isZoomOpened = value($ => $(currentPageItem)?.type === 'Image' || Boolean($(nonPageItemZoom)))

/** Pairs that came with a link: "galleryId:a propertyQuery:b". */
const pageItemContext = value(($): Record<string, string | undefined> => {
  const text = $(currentNavigationInfo)?.pageItemAdditionalData
  return typeof text === 'string' ? Object.fromEntries(text.split(' ').map(pair => pair.split(':'))) : {}
})

const component = value($ => {
  if ($(isMobileView)) return { componentType: 'wysiwyg.viewer.components.TouchMediaZoom', skin: 'wysiwyg.viewer.skins.TouchMediaZoom' }
  const skin = $(isTouchDevice) ? 'NonOptimizedImageZoomSkin' : 'ImageZoomSkin'
  return { componentType: 'wysiwyg.components.imageZoom', skin: `wysiwyg.skins.${skin}` }
})
/** What the gallery of the picture holds, or what a component brought along. */
export const zoomedGallery = value(($): DataItem | readonly DataItem[] | null => {
  const { galleryId } = $(pageItemContext)
  return galleryId ? itemOf($, 'document_data', galleryId) : ($(nonPageItemZoom)?.galleryData ?? null)
})
export const zoomedItem = value(($): DataItem | undefined =>
  $(currentPageItem)?.type === 'Image' ? $(currentPageItem)! : $(nonPageItemZoom)?.image,
)
const closeFunction = callback(site => site.$call('unsetNonPageItemZoom'))

export const addedComponents = record($ => {
  // The server doesn't know how large the window is.
  if (!$(isZoomOpened) || $(isServerLook)) return {}
  const [item, other] = [$(currentPageItem), $(nonPageItemZoom)]
  const { galleryCompId, propertyQuery } = $(pageItemContext)
  const late = partOf<{ zoomProps: Source<object> }>($, 'NonPageItemZoomAspect')
  const { queries, props } = item?.type === 'Image'
    ? {
      queries: { dataQuery: item.id, ...(propertyQuery && { propertyQuery }) },
      props: { galleryCompId, rootId: $(currentNavigationInfo)?.pageId },
    }
    : { queries: {}, props: { compData: other!.image, closeFunction: $(closeFunction), key: 'imageZoomComp' } }
  return ownedBy('ImageZoomAspect', {
    imageZoomComp: { structure: { ...$(component), ...queries }, props: { pageItemAdditionalData: $(zoomedGallery), zoom: late && $(late.zoomProps), ...props } },
  })
})

// A picture over everything else: the one that the address names, or one that a component opened.
import { record, value } from '../../model-runtime'
import { itemOf } from '../../view-model/data/data'
import { isTouchDevice } from '../../view-model/input/browser'
import { callback, input, isMobileView } from '../../view-model/input/inputModel'
import { currentNavigationInfo } from '../../view-model/site/site'
import { ownedBy } from '../../view-model/structure/addedComponents'

const currentPageItem = value($ => itemOf($, 'document_data', $(currentNavigationInfo)?.pageItemId))
const nonPageItemZoom = input('NonPageItemZoomAspect/nonPageItemZoom')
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
const closeFunction = callback(site => site.$call('unsetNonPageItemZoom'))

export const addedComponents = record($ => {
  if (!$(isZoomOpened)) return {}
  const [item, other] = [$(currentPageItem), $(nonPageItemZoom)]
  const { galleryId, galleryCompId, propertyQuery } = $(pageItemContext)
  const gallery = galleryId ? itemOf($, 'document_data', galleryId) : other?.galleryData
  const { queries, props } = item?.type === 'Image'
    ? {
      queries: { dataQuery: item.id, ...(propertyQuery && { propertyQuery }) },
      props: { galleryCompId, rootId: $(currentNavigationInfo)?.pageId },
    }
    : { queries: {}, props: { compData: other!.image, closeFunction: $(closeFunction), key: 'imageZoomComp' } }
  return ownedBy('ImageZoomAspect', {
    imageZoomComp: { structure: { ...$(component), ...queries }, props: { pageItemAdditionalData: gallery ?? null, ...props } },
  })
})

// Samples of zoomed pictures. Here they only cover their sample instead of the page.
import { createElement, type ComponentType, type VNode } from 'preact'
import { componentClass, skinsMap, type ComponentDefinition } from '../../src/componentsCore'
import { createSkinCss } from '../../src/componentsCore/skin-utils/compile'
import { ImageZoom } from '../../src/features/zoom/ImageZoom'
import { ImageZoomDisplayer } from '../../src/features/zoom/ImageZoomDisplayer'
import { MediaZoom } from '../../src/features/zoom/MediaZoom'
import { zoomSizes } from '../../src/features/zoom/sizes'
import { TouchMediaZoom } from '../../src/features/zoom/TouchMediaZoom'
import { TouchMediaZoomItem } from '../../src/features/zoom/TouchMediaZoomItem'
import type { Draw } from './components'
import type { Box } from './items'

const items = ['jug', 'bowls', 'cups'].map(name => ({
  id: name,
  type: 'Image',
  uri: `${name}.jpg`,
  width: 1500,
  height: 1000,
  title: 'Stoneware',
  description: 'Thrown by hand.',
}))
const nothing = (): void => {}
const windowOperations = new Proxy({}, { get: () => nothing })
const zoomIn = (screen: Box) => ({
  items, screen, isCalm: true, window: windowOperations, showItem: nothing, closeZoom: nothing, linkOf: () => null,
  report: nothing,
  tellGallery: nothing,
})

const PICTURE = 'wysiwyg.skins.ImageZoomDisplayerSkin'
const definitions: Record<string, ComponentDefinition> = {
  [PICTURE]: ImageZoomDisplayer,
  'wysiwyg.skins.ImageZoomSkin': ImageZoom,
  'wysiwyg.skins.NonOptimizedImageZoomSkin': ImageZoom,
  'wysiwyg.viewer.skins.TouchMediaZoom': TouchMediaZoom,
  'wysiwyg.viewer.skins.TouchMediaZoomItem': TouchMediaZoomItem,
}

/** The styles for the picture in a dialog, which has no skin of its own. */
function pictureCss(prefix: string): VNode {
  const request = { skin: skinsMap.get(PICTURE)!, params: {}, theme: { color: [], font: [] }, prefix, env: {} }
  return createElement('style', {}, createSkinCss(request, skinsMap.get))
}

export const zoom: Draw = (props, box): VNode => {
  const component = componentClass(definitions[props.skin] ?? MediaZoom) as ComponentType<any>
  const [item] = items
  const isTouchDevice = props.skin.includes('NonOptimized')
  const styleId = `${props.styleId}imageItem`
  const shown = createElement(component, {
    ...props, structure: {}, compProp: {}, compData: item, item, zoom: zoomIn(box), isCurrent: true, showInfo: true,
    itemLeft: -20,
    sizes: zoomSizes(item!, box, { width: 0, height: 0 }, 100), isTouchDevice, isTabletDevice: () => isTouchDevice,
    pictureStyle: { skin: PICTURE, styleId },
    getMediaFullStaticUrl: (path: string) => `/media/${path}`, devicePixelRatio: 1, cssFiltersSupported: true,
  })
  return createElement(
    'div',
    { style: { ...box, position: 'relative', contain: 'strict' } },
    pictureCss(styleId),
    shown,
  ) as VNode
}

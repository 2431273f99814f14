// Samples of zoomed pictures. Here they only cover their sample instead of the page.
import { type ComponentType, createElement, type VNode } from 'preact'
import { type ComponentDefinition, componentClass, defineComponent, skinsMap } from '../../src/componentsCore'
import { createSkinCss } from '../../src/componentsCore/skin-utils/compile'
import { registerZooms, zooms } from '../../src/features/zoom/package'
import { zoomSizes } from '../../src/features/zoom/sizes'
import { mediaZoomWrapperMixin, PHONE_ZOOM } from '../../src/features/zoom/wrapper'
import type { Draw } from './components'
import type { Box } from './items'

/**
 * The items differ only in name: "jug" is both the id and, as "jug.jpg", the picture. Navigation
 * goes by the id.
 */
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
/**
 * Any property read from this is a function that does nothing, so a component can call whatever
 * method it likes on its window or its events.
 */
const windowOperations = new Proxy({}, { get: () => nothing })
const zoomIn = (screen: Box) => ({
  items,
  screen,
  isCalm: true,
  window: windowOperations,
  showItem: nothing,
  closeZoom: nothing,
  linkOf: () => null,
  report: nothing,
  translate: (_: string, __: string, text: string) => text,
})

registerZooms()
const { imageZoom, imageZoomDisplayer, touchMediaZoom, touchMediaZoomItem } = zooms

/** Opens a part of itself, as installed applications do. */
const applicationZoom = defineComponent({
  mixins: [mediaZoomWrapperMixin],
  getInitialState: () => ({ at: 0 }),
  // Goes by the skin's name: "MobileAppPartZoomSkin" gets the phone zoom, "AppPartZoomSkin" the
  // other one, as does a component without a skin.
  getChildZoomComponentType(): string {
    return this.props.skin?.includes('Mobile') ? PHONE_ZOOM : 'wysiwyg.viewer.components.MediaZoom'
  },
  // Goes round at both ends. At 0, `items.at(-1)` gives "cups" as the previous one. At 2, (2 + 1)
  // % 3 is 0, so "jug" is next.
  getPrevAndNextState() {
    const { at } = this.state
    return { prev: items.at(at - 1)!.id, next: items[(at + 1) % items.length]!.id }
  },
  // Only the position is kept in the state. `getChildComp` and the neighbours are worked out from
  // it when they are asked for.
  actualNavigateToItem(id: string) {
    this.setState({ at: items.findIndex(item => item.id === id) })
  },
  getBoxDimensions: (): object => ({}),
  isDataChanged: (): boolean => false,
  getChildComp(): VNode {
    const { uri, title, description } = items[this.state.at]!
    const picture = createElement('img', { src: `/media/${uri}`, alt: '', style: { width: '100%', display: 'block' } })
    const text = createElement('p', { style: { padding: '12px 0', textAlign: 'center' } }, `${title}. ${description}`)
    return createElement('div', {}, picture, text) as VNode
  },
})

const PICTURE = 'wysiwyg.skins.ImageZoomDisplayerSkin'
/**
 * The component for each skin that can be drawn here. `aroundDialog` also searches these names, so
 * a skin that surrounds a dialog is only found if it is listed.
 */
const definitions: Record<string, ComponentDefinition> = {
  [PICTURE]: imageZoomDisplayer,
  'wysiwyg.skins.ImageZoomSkin': imageZoom,
  'wysiwyg.skins.NonOptimizedImageZoomSkin': imageZoom,
  'wysiwyg.skins.AppPartZoomSkin': applicationZoom,
  'wysiwyg.skins.MobileAppPartZoomSkin': applicationZoom,
  'wysiwyg.viewer.skins.TouchMediaZoom': touchMediaZoom,
  'wysiwyg.viewer.skins.TouchMediaZoomItem': touchMediaZoomItem,
}
type Exported = { skin?: string } | undefined
/** A dialog shows what the component around it gives it. */
const aroundDialog = (dialog: string): string | undefined =>
  Object.keys(definitions).find(name => (skinsMap.get(name)?.exports['mediaZoom'] as Exported)?.skin === dialog)

/**
 * Makes the CSS of a surrounding skin, with an empty theme. Its prefix has to be the style id that
 * the component gets.
 */
function dressed(skin: string, styleId: string): VNode {
  const request = { skin: skinsMap.get(skin)!, params: {}, theme: { color: [], font: [] }, prefix: styleId, env: {} }
  return createElement('style', {}, createSkinCss(request, skinsMap.get)) as VNode
}

/**
 * A skin that another one exports as its "mediaZoom" is drawn through that other one. The
 * surrounding skin gets a style id of its own, such as "xaround" for "x", so that its rules stay
 * apart from the dialog's. Other skins are drawn directly.
 */
export const zoom: Draw = (props, box): VNode => {
  const around = aroundDialog(props.skin)
  if (!around) return zoomOf(props, box)
  const styleId = `${props.styleId}around`
  return createElement('div', {}, dressed(around, styleId), zoomOf({ ...props, skin: around, styleId }, box)) as VNode
}

const zoomOf: Draw = (props, box): VNode => {
  const component = componentClass(definitions[props.skin]!) as ComponentType<any>
  const [item] = items
  // Among the skins above, this holds for "NonOptimizedImageZoomSkin" and "MobileAppPartZoomSkin".
  const isTouchDevice = /NonOptimized|Mobile/.test(props.skin)
  const shown = createElement(component, {
    ...props,
    structure: {},
    compProp: {},
    compData: item,
    item,
    zoom: zoomIn(box),
    isCurrent: true,
    showInfo: true,
    itemLeft: -20,
    sizes: zoomSizes(item!, box, { width: 0, height: 0 }, 100),
    onTextHeight: nothing,
    neighbours: [],
    isTouchDevice,
    isMobileDevice: isTouchDevice,
    isTabletDevice: () => false,
    screenSize: box,
    siteWidth: box.width,
    windowKeyboardEvent: windowOperations,
    windowTouchEvents: windowOperations,
    siteScrollingBlocker: windowOperations,
    enterFullScreenMode: nothing,
    exitFullScreenMode: nothing,
    forceBackground: nothing,
    closeFunction: nothing,
    disableForcedBackground: nothing,
    getMediaFullStaticUrl: (path: string) => `/media/${path}`,
    devicePixelRatio: 1,
    cssFiltersSupported: true,
  })
  // Strict containment makes this box the frame even for descendants with a fixed position, and
  // cuts off what sticks out. Without it, a zoom would cover the whole page. The size has to come
  // from `box`, since the contents no longer count for it.
  const style = { ...box, position: 'relative', contain: 'strict', background: '#222' }
  return createElement('div', { style }, shown) as VNode
}

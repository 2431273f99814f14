// The component that stands on the page while a picture is open. Its skin says how the dialog and the picture in it
// look.
import { createElement } from 'preact'
import {
  componentClass, defineComponent, getChildDorvoTypes, getChildStyleDataFromSkinPart, getDorvoTypesByDefinition,
  skinBasedComp,
} from '../../componentsCore'
import { MediaZoom } from './MediaZoom'
import type { ZoomProps } from './zoomProps'

export const ImageZoom = defineComponent({
  displayName: 'ImageZoom',
  statics: { compType: 'wysiwyg.components.imageZoom' },
  mixins: [skinBasedComp],
  propTypes: getDorvoTypesByDefinition(MediaZoom),
  given: {} as { zoom: ZoomProps; galleryCompId?: string; rootId?: string },

  getSkinProperties() {
    const { props } = this
    const { compData: item, styleId } = props
    if (!item) return {}
    const skinExports = this.getSkinExports()
    const component = componentClass(MediaZoom)
    const dialog = createElement(component, {
      ...getChildDorvoTypes(component, props),
      ...getChildStyleDataFromSkinPart('mediaZoom', skinExports, styleId),
      id: `${props.id}dialog`, structure: {}, compProp: props.compProp, item, zoom: props.zoom,
      galleryCompId: props.galleryCompId, rootId: props.rootId,
      pictureStyle: getChildStyleDataFromSkinPart('imageItem', skinExports, styleId),
    } as object)
    return { '': { style: { position: 'absolute', width: '100%', height: '100%' }, children: dialog } }
  },
})

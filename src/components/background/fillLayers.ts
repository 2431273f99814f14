// A mixin for components with a background behind their content: popups, boxes, strips and columns.
import type { VNode } from 'preact'
import { defineMixin, keys } from '../../componentsCore'
import { createBackdrop } from './layers'

interface Given {
  /** The component behind whose content they lie. */
  id?: string
  bgStyle?: object | false
  /** The radii of round corners. */
  corners?: string
  onClick?: ((event: MouseEvent) => void) | undefined
}

export const fillLayersMixin = defineMixin({
  propTypes: {
    id: keys.Component.id,
    compDesign: keys.Component.compDesign,
    compData: keys.Component.compData,
    compProp: keys.Component.compProp,
    colorsMap: keys.Theme.colorsMap,
    isMobileView: keys.isMobileView,
    video: keys.Media.backgroundVideo,
    windowEffect: keys.Media.windowEffect,
    rootId: keys.Component.rootId,
  },
  createFillLayers({ id, bgStyle, corners, onClick }: Given = {}): VNode {
    const {
      id: ownId,
      compDesign,
      compData,
      compProp,
      colorsMap,
      isMobileView,
      video,
      windowEffect,
      rootId,
    } = this.props
    return createBackdrop({
      id: id ?? ownId,
      onClick,
      video,
      style: bgStyle,
      corners,
      windowEffect,
      rootId,
      colors: colorsMap ?? [],
      background: compDesign?.background ?? compData?.background ?? {},
      padding: isMobileView ? compProp?.mediaBackgroundPadding : undefined,
    })
  },
})

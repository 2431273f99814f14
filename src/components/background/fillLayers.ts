// A mixin for components with a background behind their content: popups, boxes, strips and columns.
import type { VNode } from 'preact'
import { defineMixin, keys } from '../../componentsCore'
import { createBackdrop } from './layers'

export const fillLayersMixin = defineMixin({
  propTypes: {
    id: keys.Component.id,
    compDesign: keys.Component.compDesign,
    compData: keys.Component.compData,
    compProp: keys.Component.compProp,
    colorsMap: keys.Theme.colorsMap,
    isMobileView: keys.isMobileView,
    video: keys.Media.backgroundVideo,
    staysInWindow: keys.Media.staysInWindow,
    rootId: keys.Component.rootId,
  },
  createFillLayers({ bgStyle, onClick }: { bgStyle?: object | false; onClick?: (() => void) | undefined } = {}): VNode {
    const { id, compDesign, compData, compProp, colorsMap, isMobileView, video, staysInWindow, rootId } = this.props
    return createBackdrop({
      id,
      onClick,
      video,
      style: bgStyle,
      windowOf: staysInWindow ? rootId : undefined,
      colors: colorsMap ?? [],
      background: compDesign?.background ?? compData?.background ?? {},
      padding: isMobileView ? compProp?.mediaBackgroundPadding : undefined,
    })
  },
})

// The visible box of a popup. It is placed by CSS, at an edge of the window or in its middle.
import { fillLayersMixin } from '../../components/background/fillLayers'
import { defineComponent, inlineContentMixin, keys, scrollMixin, skinBasedComp } from '../../componentsCore'
import { layerHeight } from '../../helpers/look/layers'

export interface Docking {
  /** "fullWidth" or "fullHeight". Any other value means a box. */
  alignmentType?: string
  horizontalAlignment?: 'left' | 'center' | 'right'
  verticalAlignment?: 'top' | 'center' | 'bottom'
  horizontalOffset?: number
  verticalOffset?: number
}

/**
 * The styles that place the box. It is part of the page's flow, so that a box that is higher than the window can be
 * scrolled.
 */
export function dockedStyle(docking: Docking, height: number): Record<string, string | number> {
  const {
    alignmentType,
    horizontalAlignment: x = 'center',
    verticalAlignment: y = 'center',
    horizontalOffset = 0,
    verticalOffset = 0,
  } = docking
  const isWide = alignmentType === 'fullWidth'
  const isHigh = alignmentType === 'fullHeight'
  const room = `${layerHeight} - ${height}px`
  const tops = {
    top: `${verticalOffset}px`,
    center: `max(0px, (${room}) / 2) + ${verticalOffset}px`,
    bottom: `max(0px, ${room} - ${verticalOffset}px)`,
  }
  return {
    position: 'relative',
    top: 0,
    left: x === 'center' && !isWide ? horizontalOffset : 0,
    marginTop: isHigh ? 0 : `max(0px, ${tops[y]})`,
    marginLeft: isWide ? 0 : x === 'left' ? horizontalOffset : 'auto',
    marginRight: isWide ? 0 : x === 'right' ? horizontalOffset : 'auto',
    ...(isWide && { width: '100%' }),
    ...(isHigh && { minHeight: layerHeight }),
  }
}

export const PopupContainer = defineComponent({
  displayName: 'PopupContainer',
  statics: { compType: 'wysiwyg.viewer.components.PopupContainer' },
  mixins: [fillLayersMixin, scrollMixin, skinBasedComp, inlineContentMixin],
  propTypes: { defaultContentArea: keys.Container.defaultContentArea },
  getDefaultSkinName: () => 'wysiwyg.viewer.skins.screenwidthcontainer.PopupOverlayContainer',

  getSkinProperties() {
    const { compProp = {}, isMeshLayoutMechanism, isResponsive, style, defaultContentArea } = this.props
    const isWide = compProp.alignmentType === 'fullWidth'
    const isPlaced = !isMeshLayoutMechanism && !isResponsive
    return {
      '': {
        'data-is-mesh': Boolean(isMeshLayoutMechanism),
        ...(isPlaced && { style: dockedStyle(compProp, Number(style?.height ?? 0)) }),
      },
      background: { children: this.createFillLayers() },
      inlineContent: {
        children: this.getChildrenRenderer({
          ...(isWide && {
            contentArea: defaultContentArea,
            overrides: { width: '100%', contentArea: defaultContentArea },
          }),
          ...(compProp.alignmentType === 'fullHeight' && { overrides: { fitToContentHeight: true } }),
        }),
      },
    }
  },
})
